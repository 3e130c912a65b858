/** The door to the ship: her course, the orders that she follows, her wake and her picture. */

export { layCarrierRoute, placeCarrier, routeOrigin } from "./course/carrier-start.js";
export { carrierPathDistance, carrierPathHeading, carrierPathX } from "./course/route-north.js";
export { shipGunsNewSortie, updateShipGuns } from "./guns/ship-guns.js";
export { surfaceWaypoint } from "./guns/surface-action.js";
export { carrierSawKill, carrierToLastSector, prepareCarrierRoutes } from "./orders/carrier-orders.js";
export { drawCarrier } from "./picture/draw-carrier.js";
export { deckRockOffset } from "./picture/rocking.js";
export { getCarrierMesh, setupCarrier3D } from "./picture/ship-view.js";
export { STEAM_ON } from "./steps.js";
