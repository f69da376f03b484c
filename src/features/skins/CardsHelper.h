#pragma once

#include "features/skins/CardItem.h"

namespace orvanta {

class ApplyChangesSignal;
class LuaHelper;
struct FormFragmentsModel;
struct InfoAndUpgradeModel;
struct SkinnableItem;
struct UIFormModuleInfoModel;

struct SkinUpgradeButtonInfo { // the button that upgrades the card of a skin
    bool CanUpgrade = false, ButtonIsGrayScaled = false;
    Label Cost;
    BOOST_DESCRIBE_CLASS(SkinUpgradeButtonInfo, (), (CanUpgrade, ButtonIsGrayScaled, Cost), (), ())
};

// What the screens show of cards, computed by the scripts. A failed question gives an empty answer. Tells them by
// CardsInfoChangedSignal when the player's cards have changed.
class CardsHelper {
public:
    CardsHelper(LuaHelper& luaHelper, SignalBus& signalBus);
    ~CardsHelper();

    // Those that pass all the filters given
    std::vector<CardItem> GetCards(std::optional<int32_t> cardClassId = {}, std::optional<int32_t> cardCode = {},
                                   std::optional<bool> availableItems = {}, std::optional<CardType> cardType = {},
                                   std::optional<int32_t> ownerClassId = {}, std::optional<int32_t> ownerMapId = {});
    std::vector<SkinnableItem> GetSkinnedItems(int32_t classId); // that can wear the skins of the class
    UIFormModuleInfoModel GetModuleInfo(int32_t moduleCode, bool canApply);
    InfoAndUpgradeModel GetInfoAndUpgradeModel(int32_t classId, int32_t objectId);
    SkinUpgradeButtonInfo GetUpgradeButtonInfo(int32_t classId);
    FormFragmentsModel GetFragmentsFormModel(int32_t classId);

private:
    void OnChanges(const ApplyChangesSignal& signal);

    LuaHelper& _luaHelper;
    SignalBus& _signalBus;
};

} // namespace orvanta
