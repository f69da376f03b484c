// What the scripts tell about the lands that a base can stand on.
#pragma once

#include "model/world/Label.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

// The numbers are part of the data: LandSkinsHelper compares DemoMode with the "state" stored for
// the current skin, so with another number there a running trial would go unnoticed.
enum class AsteroidSkinState : int32_t { Unavailable = 0, DemoMode = 1, Available = 2 };
BOOST_DESCRIBE_ENUM(AsteroidSkinState, Unavailable, DemoMode, Available)

class AsteroidSkinSaleData : public RefCounted {
public:
    std::optional<Label> SaleCooldownText, ShortSaleCooldownText;
    std::string SaleIcon;
    BOOST_DESCRIBE_CLASS(AsteroidSkinSaleData, (), (SaleCooldownText, ShortSaleCooldownText, SaleIcon), (), ())
};

class AsteroidSkinWidgetModel : public RefCounted {
public:
    // GetAsteroidSkinData searches by SkinId and returns the first match, so a second entry with
    // the same id would not be found.
    std::string SkinId, Icon;
    AsteroidSkinState State = AsteroidSkinState::Unavailable;
    std::optional<Label> SkinName, ActiveText, DemoCooldownText;
    std::optional<Label> LockedReason; // none while it is not locked
    bool IsActive = false, CanShowPreview = false;
    // Null when there is no sale. HasSkinsSale looks at nothing else, so even an empty object here
    // counts as a sale.
    Ref<AsteroidSkinSaleData> SaleData;
    int32_t InAppCode = 0; // of an offer for real money
    Ref<UIButtonModel> SetButton, TryDemoButton, SetDemoButton;
    BOOST_DESCRIBE_CLASS(AsteroidSkinWidgetModel, (),
                         (SkinId, State, SkinName, Icon, IsActive, ActiveText, LockedReason, SaleData, InAppCode,
                          CanShowPreview, DemoCooldownText, SetButton, TryDemoButton, SetDemoButton),
                         (), ())
};

class AsteroidSkinsData : public RefCounted {
public:
    // An entry may be null: GetAsteroidSkinData and HasSkinsSale test for that before they read
    // one.
    std::vector<Ref<AsteroidSkinWidgetModel>> Skins;
    BOOST_DESCRIBE_CLASS(AsteroidSkinsData, (), (Skins), (), ())
};

// GetDemoInfoModel hands out an empty one when the scripts give no answer, so readers must expect
// missing labels and null buttons.
class ChangeAsteroidDemoInfoModel : public RefCounted {
public:
    std::optional<Label> Title, Description, CoinsCost;
    std::string SaleIcon, Icon;
    bool ShowSale = false;
    Ref<UIButtonModel> CancelButton, DemoButton, BuyButton;
    BOOST_DESCRIBE_CLASS(ChangeAsteroidDemoInfoModel, (),
                         (Title, Description, CoinsCost, SaleIcon, Icon, ShowSale, CancelButton, DemoButton, BuyButton),
                         (), ())
};

} // namespace orvanta
