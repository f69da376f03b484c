#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "ui/forms/UIActions.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

class MicroPassButtonData : public RefCounted {
public:
    std::optional<int32_t> EndDate() const; // of its pass, in server seconds
};

class MicroPassesButtonsData : public RefCounted {
public:
    std::vector<Ref<MicroPassButtonData>> Buttons;
};

class MicroPassesButtonsViewModel
    : public ViewModel<Ref<MicroPassesButtonsData>> { // It stands behind the HUD's buttons.
public:
    explicit MicroPassesButtonsViewModel(CancellationToken token) : _token(std::move(token)) {}
    UIAction<> OnClickEvent; // Its parameter is the code of the pass.
    void UpdateStaticData() override { ShowModel(); }
    void ShowModel();
    void Dispose();

private:
    CancellationToken _token;
};

} // namespace orvanta
