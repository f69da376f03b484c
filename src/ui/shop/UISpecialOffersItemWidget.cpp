/*
 * Fills the tile of a special offer and works out the struck price that it shows beside the real
 * one. Refresh picks the logical group, writes the texts and starts ItemDescription; ShowExtra
 * then adds to that description for the resources on top, so it must run after the first
 * assignment. GetOldPrice needs no tile: it rewrites the numbers inside a price text and leaves
 * the words and currency signs around them alone.
 */
#include "ui/shop/UISpecialOffersItemWidget.h"

#include "config/texts/ShopStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::ShopStrings;

static const Registered<UISpecialOffersItemWidget> offer;
// The subclass adds no members, yet it is registered as a type of its own.
static const Registered<UISpecialOffersItemWidgetNew> offerNew;

UISpecialOffersItemWidget::~UISpecialOffersItemWidget() = default;

// Tiles may leave out some of the texts, so an empty handle is skipped.
static void Write(const Handle<ZoText>& text, std::string_view words) {
    if (text) text->SetText(words);
}

// Each line brings its own line break, so descriptions are built by plain appending.
template <class... Values> static std::string Line(std::string_view key, const Values&... values) {
    return FormatOrAsIs(L10N::GetLocalizedL10NInfo(key), values...) + "\n";
}

void UISpecialOffersItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    ShopTileBase::Refresh(data);
    if (!_data) return;
    const std::string amount = TextHelper::ToDigitNumber(_data->ResourceAmount);
    const std::string days = std::to_string(_data->SubscriptionDays);
    // Groups from the previous offer are cleared first, because ShowExtra only switches groups on.
    DisableAllLogicalGroups();
    EnableLogicalGroup(_data->IsSubscription ? "subscription" : "resources");
    ItemDescription = _data->IsSubscription ? Line("shop_item_special_offer_subscription_desc", days, amount)
                                            : Line("shop_item_special_offer_deduva_desc", amount);
    // With the limit at 4, level 3 still gets the starter title and level 4 the usual one.
    const bool isBeginner = Holder::LibProcessor->cc_level(/*ourWorld=*/true) < SPECIAL_OFFERS_CC_LEVEL;
    ItemTitle = isBeginner ? Texts::StartOffersTitle.Text() : Texts::SpecialOffersTitle.Text();
    Write(Title, ItemTitle);
    Write(Counter, amount);

    const bool isCheaper = _data->CostOld > 0 && _data->ResourceAmount < _data->CostOld;
    if (OldPrice) OldPrice->GetSceneObject().SetActive(_data->HasLocalizedCost);
    // Without a localized cost the text keeps its former words, which don't show because its
    // object was switched off above.
    if (_data->HasLocalizedCost) Write(OldPrice, GetOldPrice(_data->TextCost, _data->GetBonusPercent()));
    Write(NewPrice, _data->GetCostText());
    Write(PercentOff, isCheaper ? FormatOrAsIs(Texts::ShopProcentOff.Text(), _data->GetBonusPercent()) : "");
    for (const SpecialOfferItem& extra : _data->SpecialOfferItems) ShowExtra(extra);
    Write(SubscriptionDescription,
          _data->SubName.empty() ? "" : FormatOrAsIs(L10N::GetLocalizedL10NInfo(_data->SubName), days));
    Write(SubscriptionCounter, amount);
    ShowTime();
}

void UISpecialOffersItemWidget::ShowExtra(const SpecialOfferItem& extra) {
    // An extra below 1 still writes its counter, but enables no group and, for the three ores and
    // minerals, adds no line to the description.
    if (extra.amount >= 1) EnableLogicalGroup(NameOf(extra.resource));
    const std::string amount = TextHelper::ToDigitNumber(extra.amount);
    const auto show = [&](const Handle<ZoText>& counter, std::string_view key) {
        Write(counter, amount);
        if (extra.amount >= 1) ItemDescription += Line(key, _data->InventoryFillPercent, extra.count);
    };
    switch (extra.resource) {
    case ResourceType::minerals:
        return show(Minerals, "shop_item_special_offer_minerals_desc");
    case ResourceType::uranium:
        return show(Uranium, "shop_item_special_offer_uranium_desc");
    case ResourceType::gold_ore:
        return show(GoldOre, "shop_item_special_offer_gold_ore_desc");
    // Spice is the bonus subscription: it has a name and days of its own, and its line is added
    // whatever the amount.
    case ResourceType::spice:
        Write(SubscriptionItemDescription, extra.name);
        Write(SubscriptionItemCounter, amount);
        ItemDescription += Line("shop_item_special_offer_bonus_subscription_desc", extra.days, amount);
        return;
    default:
        return;
    }
}

void UISpecialOffersItemWidget::ShowTime() {
    if (!Time) return;
    const int32_t till = Holder::LibModel->SpecialDeduvaAvailableTill();
    Time->SetEmptyTimeFormatStrings();
    Time->SetText(till > 0 ? FormatOrAsIs(L10N::GetLocalizedL10NInfo("astbbl_next_pirates_attack"), till) : "");
}

void UISpecialOffersItemWidget::InfoButtonClick() {
    // The tile passes itself, so the receiver can read the ItemTitle and ItemDescription that the
    // last Refresh left.
    GetSceneObject().CallUpwards("SpecialOffersClick", Ref(this));
}

// The last mark before one or two digits begins the fraction, and any other groups digits.
static std::optional<double> PriceIn(std::string digits) {
    const size_t mark = digits.find_last_of(".,");
    if (mark == digits.npos) return std::nullopt;
    // The count includes the mark: "4.99" gives 3, so the point starts a fraction, while "1.299"
    // gives 4 and is read as 1299.
    const bool hasFraction = digits.size() - mark <= 3;
    std::string plain;
    for (size_t i = 0; i < digits.size(); ++i) {
        if (i == mark && hasFraction)
            plain += '.';
        else if (std::isdigit(static_cast<unsigned char>(digits[i])))
            plain += digits[i];
    }
    return std::strtod(plain.c_str(), nullptr);
}

std::string UISpecialOffersItemWidget::GetOldPrice(const std::string& price, int32_t bonusPercent) {
    constexpr std::string_view digits = "0123456789", parts = "0123456789.,";
    std::string result;
    // Each pass either copies one character or takes a whole number. In "$4.99" the sign is
    // copied, then 4.99 with a bonus of 100 becomes 4.99 * 200 / 100, written as 9.98.
    for (size_t begin = 0; begin < price.size();) {
        size_t end = std::min(price.find_first_not_of(parts, begin), price.size());
        while (end > begin && digits.find(price[end - 1]) == digits.npos) --end; // A last point ends a sentence.
        // A number has to start with a digit, so a leading point or comma is copied as ordinary
        // text.
        if (end == begin || digits.find(price[begin]) == digits.npos) {
            result += price[begin++];
            continue;
        }
        const std::string written = price.substr(begin, end - begin);
        const std::optional<double> value = PriceIn(written);
        // A number without any point or comma gives no value and is copied as written.
        result += value ? Format("{0:N2}", *value * (bonusPercent + 100) / 100) : written;
        begin = end;
    }
    return result;
}

} // namespace orvanta
