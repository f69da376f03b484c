/*
 * Shows the rewards of one pack in a modal form, with a model that is fetched by the pack's id
 * once, at construction, and info handlers for plain rewards and boxes.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapView;
class OfferClaimedRewardsViewModel;
class OffersHelper;
class RectTransform;

class OfferClaimedRewardsTool : public ToolBase { // shows what a pack of an offer has brought
public:
    static Ref<OfferClaimedRewardsTool> Create(MapView* view, std::string packId);
    OfferClaimedRewardsTool(MapView* view, std::string packId, OffersHelper& offersHelper);
    ~OfferClaimedRewardsTool() override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void CloseOfferClaimedRewards() { Destroy(false); }
    void OnRewardInfoClicked(const std::string& text, RectTransform* button);
    void OnBoxRewardInfoClicked(const std::string& boxId);

    // Made in the constructor, so the form and the click handlers can use it without a check.
    const Ref<OfferClaimedRewardsViewModel> _viewModel;
};

} // namespace orvanta
