#pragma once

namespace orvanta {

class ShopSupplyHelper {}; // when the shop has new goods

} // namespace orvanta
