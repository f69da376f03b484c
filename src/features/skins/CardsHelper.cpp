/*
 * Puts questions about cards to the Lua scripts and hands back what they compute, storing no card
 * itself. A query packs its arguments by name into a dictionary, and Ask passes that to a script
 * function and reads the answer into a record. Besides this, the helper listens for changes of the
 * world and fires a signal when cards are among them. The signal carries no details, so listeners
 * have to query again to learn what is new.
 */
#include "features/skins/CardsHelper.h"

#include "app/signals/ApplyChangesSignal.h"
#include "app/signals/CardSignals.h"
#include "config/Names.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "features/skins/SkinnableItem.h"
#include "localisation/L10N.h"
#include "scripting/lua/LuaHelper.h"
#include "ui/upgrade/UIFormModuleInfoModel.h"

namespace orvanta {
namespace {

using Filters = std::initializer_list<std::pair<std::string_view, Value>>;

struct CardsLuaResponce {
    std::vector<CardItem> Items;
};
BOOST_DESCRIBE_STRUCT(CardsLuaResponce, (), (Items))

struct SkinnableItemsLuaResponce {
    std::vector<SkinnableItem> Items;
};
BOOST_DESCRIBE_STRUCT(SkinnableItemsLuaResponce, (), (Items))

template <class Record> Record Ask(LuaHelper& scripts, std::string_view function, Filters filters) {
    const auto question = New<Dictionary>();
    // A filter that is none isn't written at all: the scripts see no such key, rather than an
    // empty one.
    for (const auto& [name, value] : filters)
        if (!value.IsNone()) question->Set(name, value);
    return scripts.CallFunction<Record>(function, LuaHelper::Twice(question)).value_or(Record());
}

template <class T> Value ValueOf(const std::optional<T>& filter) {
    // What counts is whether the optional is filled, not what it holds: false is passed on as a
    // value, while an unset filter becomes a none value, which Ask drops.
    return filter ? Value(*filter) : Value();
}

} // namespace

CardsHelper::CardsHelper(LuaHelper& luaHelper, SignalBus& signalBus) : _luaHelper(luaHelper), _signalBus(signalBus) {
    _signalBus.Subscribe<ApplyChangesSignal>(this, &CardsHelper::OnChanges);
}

// Without this the bus would go on calling a helper that is gone. The bus is held by reference, so
// it has to outlive the helper.
CardsHelper::~CardsHelper() {
    _signalBus.TryUnsubscribe<ApplyChangesSignal>(this, &CardsHelper::OnChanges);
}

void CardsHelper::OnChanges(const ApplyChangesSignal& signal) {
    // One change to the cards section is enough, and a batch with ten of them still fires a single
    // signal.
    if (signal.Changes.FindChange([](const ChangeValue& change) { return change.Class == WorldSections::Cards; }))
        _signalBus.Fire(CardsInfoChangedSignal());
}

std::vector<CardItem> CardsHelper::GetCards(std::optional<int32_t> cardClassId, std::optional<int32_t> cardCode,
                                            std::optional<bool> availableItems, std::optional<CardType> cardType,
                                            std::optional<int32_t> ownerClassId, std::optional<int32_t> ownerMapId) {
    // The card type goes by its name and not by its number, so renaming a CardType value changes
    // what the scripts are asked.
    return Ask<CardsLuaResponce>(_luaHelper, "zo.getCards",
                                 {{"availableItems", ValueOf(availableItems)},
                                  {"cardType", cardType ? Value(NameOf(*cardType)) : Value()},
                                  {"ownerClassId", ValueOf(ownerClassId)},
                                  {"cardClassId", ValueOf(cardClassId)},
                                  {"cardCode", ValueOf(cardCode)},
                                  {"ownerMapId", ValueOf(ownerMapId)}})
        .Items;
}

std::vector<SkinnableItem> CardsHelper::GetSkinnedItems(int32_t classId) {
    return Ask<SkinnableItemsLuaResponce>(_luaHelper, "zo.getSkinnableItems", {{"classId", classId}}).Items;
}

UIFormModuleInfoModel CardsHelper::GetModuleInfo(int32_t moduleCode, bool canApply) {
    return Ask<UIFormModuleInfoModel>(_luaHelper, "zo.getModuleInfo",
                                      {{"moduleCode", moduleCode}, {"canApply", canApply}});
}

InfoAndUpgradeModel CardsHelper::GetInfoAndUpgradeModel(int32_t classId, int32_t objectId) {
    return Ask<InfoAndUpgradeModel>(_luaHelper, "zo.getInfoAndUpgradeModel",
                                    {{"classId", classId}, {"objectId", objectId}});
}

SkinUpgradeButtonInfo CardsHelper::GetUpgradeButtonInfo(int32_t classId) {
    // The class id has another key here than in the other queries, so the two can't be swapped.
    return Ask<SkinUpgradeButtonInfo>(
        _luaHelper, "zo.getUpgradeCardButtonInfo",
        {{"card_class_id", classId}, {"current_locale", Strings::Lower(L10N::Localization())}});
}

FormFragmentsModel CardsHelper::GetFragmentsFormModel(int32_t classId) {
    return Ask<FormFragmentsModel>(_luaHelper, "zo.getFormModelCardFragmentSelect", {{"classId", classId}});
}

static const RegisteredService<CardsHelper> service;

} // namespace orvanta
