/*
 * Shows the current offer in a modal form that is set up again when the offers change. The close
 * button, the end of an offer's lifetime and an empty offer all lead to OnClose, which destroys
 * the tool.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapView;
class OfferLifetimeElapsedSignal;
class OffersChangedSignal;
class OffersHelper;
class OffersViewModel;
class RectTransform;
class UIFormOffers;

class OffersTool : public ToolBase { // shows the running offer
public:
    static Ref<OffersTool> Create(MapView* view);
    OffersTool(MapView* view, OffersHelper& offersHelper);
    ~OffersTool() override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupFormOffers(UIFormOffers& form);
    void OnOffersChanged(const OffersChangedSignal&);
    void OnOfferLifetimeEnded(const OfferLifetimeElapsedSignal&) { OnClose(); }
    void OnClose() { Destroy(false); }
    void OnBuy();
    void OnRewardInfoClicked(const std::string& text, RectTransform* button);
    void OnBoxRewardInfoClicked(const std::string& boxId);

    OffersHelper& _offersHelper;
    // Empty until an offer with widgets was set up, and replaced at each later set-up, so handlers
    // have to check it.
    Ref<OffersViewModel> _viewModel;
};

} // namespace orvanta
