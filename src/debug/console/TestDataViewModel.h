/*
 * Pairs a plain record with the view model that exposes it as bindable properties, among them a
 * selection mark that the list's selection can set and clear.
 */
#pragma once

#include "engine/base/Maths.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

struct TestData {
    // The type is qualified because the member has the same name.
    orvanta::Color Color;
    int32_t Count = 0;
};

class TestDataViewModel : public ViewModel<TestData>, public ISelectable { // one row of the screen that tries bindings
public:
    Property<orvanta::Color> Color;
    Property<int32_t> CountPowTwo;
    Property<bool> Selected;

    void UpdateStaticData() override;
    void Select() override { Selected.SetValue(true); }
    void Deselect() override { Selected.SetValue(false); }

private:
    BOOST_DESCRIBE_CLASS(TestDataViewModel, (), (Color, CountPowTwo, Selected, Select, Deselect), (), ())
};

} // namespace orvanta
