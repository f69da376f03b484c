// Of the form, too: a file whose name ends in Test.cpp is taken for a test.
#include "debug/console/UIFormMVVMTest.h"

#include "core/log/zoLog.h"
#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<UIFormMVVMTest> registered;
static const Registered<FormMvvmTestHolder> registeredHolder;
static const Registered<TestDataView> registeredRow;
static const BindableViewModel<UIFormMVVMTest> bindableForm;
static const BindableViewModel<TestDataViewModel> bindableRow;

void TestDataViewModel::UpdateStaticData() {
    Color.SetValue(Model.Color);
    // The row shows the square of the count: the samples 3, 5 and 2 below give 9, 25 and 4.
    CountPowTwo.SetValue(Model.Count * Model.Count);
}

UIFormMVVMTest::UIFormMVVMTest() {
    ShowImage.SetValue(true);
    P1.SetValue(100);
    P2.SetValue(200);
}
UIFormMVVMTest::~UIFormMVVMTest() = default;

void UIFormMVVMTest::OnStart() {
    UIForm::OnStart();
    Caption.SetValue("Test MVVM Form");
    ButtonCaption.SetValue("Show/Hide Image");
    // Subscribed only now, so the value set in the constructor is not logged.
    ShowImage.OnValueChanged.Add(this, &UIFormMVVMTest::ShowImageChanged);
    for (const TestData& data :
         {TestData{{0, 0, 1, 1}, 3}, TestData{{1, 0, 0, 1}, 5}, TestData{{1, 0.92156863f, 0.015686275f, 1}, 2}}) {
        auto row = New<TestDataViewModel>();
        // The model is set before the row joins the list, which thus never receives a row without
        // data.
        row->SetModel(data);
        Data.Add(row);
    }
    SelectBy(0);
}

void UIFormMVVMTest::ShowImageChanged() {
    zoLog::Debug(this, "Show image changed");
}

void UIFormMVVMTest::SelectBy(int32_t step) {
    // Also keeps the remainder below from dividing by zero.
    if (Data.Count() == 0) return;
    // Adding the count lets a step of -1 wrap around: with three rows, index 0 goes to (0 - 1 + 3)
    // % 3 = 2.
    _index = (_index + step + Data.Count()) % Data.Count();
    Data.Select(_index);
    // Shown counting from 1, so index 2 gives 3.
    Pass.SetValue(_index + 1);
}

} // namespace orvanta
