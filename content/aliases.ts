/** Resources that the game loads under a fixed name, and where they lie. */
export default {
  '2d/spine/chongwushengji_d/chongwushengji': 'effects/grow',
  '2d/spine/jiesuan_d/jiesuan': 'effects/result',
};
