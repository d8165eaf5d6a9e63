/*
 * Looks up display names and writes them to labels in the colours of their quality.
 */
import { db } from '@/config/db';
import type { NameColors } from '@/config/tables/hero';
import type { TextObject } from '@/toolkit/text/TextObject';

/** Writes a name in the colours of a quality. */
export function showName(label: TextObject, name: string, colors: NameColors | undefined): void {
  label.text = name;
  // Without colours the label keeps those it has.
  if (!colors) return;
  label.color = colors.nameColcor;
  label.strokeColor = colors.nameStrokeColor;
}

/**
 * An unknown item leaves the label untouched.
 */
export function showItemName(label: TextObject, itemId: string): void {
  const row = db.get_from_item_db(itemId);
  if (row) showName(label, row.name, db.get_from_equipment_quality_db(row.quality));
}

/**
 * An attribute without a row is shown by its key.
 */
export function attributeName(key: string): string {
  return db.get_from_role_attribute_db(key)?.name ?? key;
}
