/*
 * Answers questions about the golden and the diamond line so that callers need not test for nulls.
 * The getters for promotion and button texts share PromoOf, PromoText and ButtonText, where a
 * missing line, promotion or button turns into null or "". Nothing is cached: each call reads the
 * models anew, so a changed model shows at the next call.
 */
#pragma once

#include "ui/pass/OrvantaPassActivateModels.h"

namespace orvanta {

// What the scripts say of the two premium lines and their promotions. A text that is missing reads as "", a time as 0.
class OrvantaPassPromoData : public RefCounted {
public:
    using Model = Ref<OrvantaPassActivateWidgetModel>;
    // Either model may be null; that line then has no promotion and counts as not bought.
    OrvantaPassPromoData(Model goldenModel, Model diamondModel)
        : _goldenModel(std::move(goldenModel))
        , _diamondModel(std::move(diamondModel)) {}

    bool HasGoldenPromo() const { return PromoOf(_goldenModel); }
    bool HasDiamondPromo() const { return PromoOf(_diamondModel); }
    bool HasPromo() const { return HasGoldenPromo() || HasDiamondPromo(); }

    std::string GetGoldenTillText() const { return PromoText(_goldenModel, &OrvantaPassPromoModel::Till); }
    std::string GetDiamondTillText() const { return PromoText(_diamondModel, &OrvantaPassPromoModel::Till); }
    // Golden goes first: when both lines have a promotion the diamond text is not used, and with
    // neither the diamond getter gives "". GetTitleText chooses the same way, so time and title
    // come from one line.
    std::string GetTillText() const { return HasGoldenPromo() ? GetGoldenTillText() : GetDiamondTillText(); }
    std::string GetGoldenTitleText() const { return PromoText(_goldenModel, &OrvantaPassPromoModel::Title); }
    std::string GetDiamondTitleText() const { return PromoText(_diamondModel, &OrvantaPassPromoModel::Title); }
    std::string GetTitleText() const { return HasGoldenPromo() ? GetGoldenTitleText() : GetDiamondTitleText(); }
    int32_t GetGoldenPromoTill() const { return HasGoldenPromo() ? PromoOf(_goldenModel)->PromoTill : 0; }
    int32_t GetDiamondPromoTill() const { return HasDiamondPromo() ? PromoOf(_diamondModel)->PromoTill : 0; }

    bool HasBoughtGolden() const { return _goldenModel && _goldenModel->HasBought; }
    bool HasBoughtDiamond() const { return _diamondModel && _diamondModel->HasBought; }
    std::string ActionGoldenButtonText() const { return ButtonText(_goldenModel); }
    std::string ActionDiamondButtonText() const { return ButtonText(_diamondModel); }
    // A missing model or button counts as hidden.
    bool ActionDiamondButtonIsVisible() const {
        return _diamondModel && _diamondModel->ActionButton && _diamondModel->ActionButton->IsVisible;
    }
    std::string DiamondLockedReasonText() const { return _diamondModel ? _diamondModel->LockedReason.Text() : ""; }
    std::string DiamondBoughtText() const { return _diamondModel ? _diamondModel->BoughtText.Text() : ""; }

private:
    // The pointer leads into the model's own optional, so it must not be kept: resetting Promo or
    // freeing the model would leave it dangling.
    static const OrvantaPassPromoModel* PromoOf(const Model& model) {
        return model && model->Promo ? &*model->Promo : nullptr;
    }
    // The member pointer picks Till or Title, so one null check serves both.
    static std::string PromoText(const Model& model, Label OrvantaPassPromoModel::*text) {
        const OrvantaPassPromoModel* promo = PromoOf(model);
        return promo ? (promo->*text).Text() : "";
    }
    static std::string ButtonText(const Model& model) {
        return model && model->ActionButton ? model->ActionButton->Text.Text() : "";
    }

    Model _goldenModel, _diamondModel;
};

} // namespace orvanta
