/*
 * Limits a value to two bounds as it is set, and publishes the state as a fresh args object in
 * Progress. SetProgress and a changed bound both end in UpdateStaticData, which reads what was
 * stored just before.
 */
#include "ui/widgets/ProgressBarViewModel.h"

#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<ProgressBarViewModel> members;
static const Registered<ProgressBarViewModelHolder> holder;

ProgressBarChangeArgs::ProgressBarChangeArgs(ProgressBarViewModel* model, bool isInstantly)
    : Model(model)
    , IsInstantly(isInstantly) {}

ProgressBarViewModel::ProgressBarViewModel(float current, float min, float max) : _min(min), _max(max) {
    SetCurrent(current);
    ProgressFormat = [](const ProgressBarViewModel& model, float value) {
        return Format(DefaultTextFormat, value, model.Max());
    };
    UpdateStaticData();
}

ProgressBarViewModel::~ProgressBarViewModel() = default;

// With bounds 0 and 100, 130 is stored as 100 and -5 as 0. A value that nearly equals the current
// one is dropped.
void ProgressBarViewModel::SetCurrent(float value) {
    if (!Maths::Nearly(value, _current)) _current = value < _min ? _min : std::min(value, _max);
}

void ProgressBarViewModel::SetBound(float& bound, float value) {
    if (Maths::Nearly(value, bound)) return;
    bound = value;
    OnValueChanged();
}

void ProgressBarViewModel::SetProgress(float target, bool isInstantly) {
    // The flag stays for later publications too: a bound changed after an animated progress is
    // also published as animated.
    _isInstantly = isInstantly;
    SetCurrent(target);
    OnValueChanged();
}

void ProgressBarViewModel::UpdateStaticData() {
    Progress.SetValue(New<ProgressBarChangeArgs>(this, _isInstantly));
}

} // namespace orvanta
