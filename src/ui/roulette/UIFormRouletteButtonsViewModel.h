#pragma once

#include "engine/ui/layout/LayoutGroup.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/roulette/RouletteButtonViewModel.h"

namespace orvanta {

class Transform;

// The column of the roulettes' buttons. It stands as it was laid out, plus what the HUD asks for.
class UIFormRouletteButtonsViewModel : public ViewModel<Ref<RouletteButtonsData>> {
public:
    ~UIFormRouletteButtonsViewModel() override;
    ScrollItemDataViewList<RouletteButtonViewModel> Buttons;
    Property<Callback<void(Transform*)>> GetTransform; // called with the form's node
    Property<std::optional<Padding>> FormOffset;

    void UpdateStaticData() override;
    void SetFormOffset(int32_t left, int32_t right, int32_t top, int32_t bottom);
    void ResetFormOffset();

private:
    void InitializeForm(Transform* form);
    void ShowOffset();
    std::optional<Padding> _defaultOffset;
    Padding _offset;
    BOOST_DESCRIBE_CLASS(UIFormRouletteButtonsViewModel, (), (Buttons, GetTransform, FormOffset), (), ())
};

class UIFormRouletteButtonsViewModelHolder : public ViewModelHolder<UIFormRouletteButtonsViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormRouletteButtonsViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
