#pragma once

namespace orvanta {

class ShopItemIconCollection {}; // pictures of shop items

} // namespace orvanta
