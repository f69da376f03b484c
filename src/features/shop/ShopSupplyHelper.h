#pragma once

namespace orvanta {

class ShopSupplyHelper { // when the shop has new goods
public:
    void UpdateShopContainers(bool processRequests);
    void UpdateShopDailyOffers(bool processRequests);
};

} // namespace orvanta
