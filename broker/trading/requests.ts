import { z } from "zod";

import { EOrderExpiry } from "../../src/model/order.ts";

/* The schemas of clients' requests. Prices and lots must be numbers, but `units` is a string. */

const fillPolicy = z.literal([0, 1, 2, 3]).optional();
const orderId = z.union([z.int(), z.string().min(1)]);
const units = z.string().regex(/^\d+(\.\d+)?$/);
/** Limited, because huge prices can't be converted to whole points exactly. */
const price = z.number().lt(1e9);
const stops = { stopLoss: price.optional(), takeProfit: price.optional() };
const prices = { indicate: z.literal("PRICE"), ...stops };
const expiry = { tradeExpiry: z.enum(EOrderExpiry), expiration: z.int().optional() };

export const marketOrderRequest = z.object({
  orderType: z.literal([0, 1]),
  symbol: z.string(),
  lotSize: z.number(),
  fillPolicy,
  ...prices,
  units,
});
export type MarketOrderRequest = z.infer<typeof marketOrderRequest>;

export const pendingOrderRequest = z.object({
  orderType: z.literal([2, 3, 4, 5, 8, 9]),
  symbol: z.string(),
  lotSize: z.number(),
  fillPolicy,
  price,
  priceTrigger: price.optional(),
  ...prices,
  ...expiry,
  centroidDeviation: z.int().min(0).optional(),
  units,
});
export type PendingOrderRequest = z.infer<typeof pendingOrderRequest>;

export const positionChange = z.object({
  orderId,
  symbol: z.string(),
  ...prices,
  units,
  fillPolicy,
});
export type PositionChange = z.infer<typeof positionChange>;

export const pendingOrderChange = z.object({
  orderId,
  symbol: z.string(),
  price,
  priceTrigger: price.optional(),
  ...prices,
  ...expiry,
  units,
});
export type PendingOrderChange = z.infer<typeof pendingOrderChange>;

export const closeRequest = z.object({
  orderId,
  symbol: z.string(),
  lotSize: z.number(),
  fillPolicy,
});
export type CloseRequest = z.infer<typeof closeRequest>;

export const deleteRequest = z.object({ orderId, symbol: z.string() });
export type DeleteRequest = z.infer<typeof deleteRequest>;

export const bulkClose = z.object({ orderList: z.array(closeRequest) });
export const bulkDelete = z.array(deleteRequest);
