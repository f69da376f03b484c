#pragma once

#include "app/signals/ChatSignals.h"
#include "sync/records/ChatMessage.h"
#include "tools/chain/ToolBase.h"
#include "ui/donations/UIFormDonateUnits.h"

namespace orvanta {

class DonateUnitSignal;
class SignalBus;
class UnlockersHelper;

// The player gives units to a squad member who has asked for them, one with each tap. It closes when he can give no
// more, or when the server refuses.
class DonateUnitsTool : public ToolBase {
public:
    DonateUnitsTool(MapView* view, Ref<ChatMessage> request, SignalBus& signalBus, UnlockersHelper& unlockers);
    ~DonateUnitsTool() override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupDonateForm(UIFormDonateUnits& form);
    void SetupDonateFormInternal(UIFormDonateUnits& form);
    void UpdateDonateForm();
    void RefreshDonateForm();
    void OnlineUpdatedHandler(const std::string& recipient);
    void NewMessageHandler(const ChatNewSquadMessageSignal& signal);
    void UpdateOneUnit(const std::string& unitCode);
    void DonateLimitReached(const DonateUnitSignal& signal);
    void DonateHandler(Ref<UnitDetails> unit);
    UIFormDonateUnits::Counts GetOnlineUnitsInside() const;

    Ref<ChatMessage> _request;
    SignalBus& _signalBus;
    UnlockersHelper& _unlockers;
};

} // namespace orvanta
