#pragma once

#include "ui/mvvm/ValueViewBase.h"

namespace orvanta {

class UICamera;
class UILayout;

// Tells which level of the command centre lies under a marker while a list of them is scrolled.
class CheckCcLevelView : public PartView<Callback<void(int32_t)>, Transform> {
public:
    static constexpr float Delay = 0.5f; // seconds of real time between two looks
    void Construct(UICamera& uiCamera) { _uiCamera = &uiCamera; }
    void OnFrame() override;

private:
    void Show(Transform& element, const Callback<void(int32_t)>& value) override;
    std::optional<int32_t> LevelUnderMarker() const;
    Handle<UILayout> uiLayout;
    Handle<RectTransform> marker;
    Callback<void(int32_t)> _action;
    std::optional<int32_t> _previousLevel;
    float _lastUpdateTime = 0;
    Handle<UICamera> _uiCamera;
    BOOST_DESCRIBE_CLASS(CheckCcLevelView, (ValueView), (), (), (uiLayout, marker))
};

} // namespace orvanta
