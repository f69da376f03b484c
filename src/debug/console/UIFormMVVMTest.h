/*
 * A form for trying out data binding, with its own properties and row list as the view model. The
 * button handlers change that state: OnShowImage flips a flag, while OnPrev and OnNext share
 * SelectBy with a step of -1 or 1. Closing is left to whoever listens to OnCloseEvent. The two
 * holder classes below tie the form and its row data to the binding system.
 */
#pragma once

#include "debug/console/TestDataViewModel.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"

namespace orvanta {

class UIFormMVVMTest : public UIForm { // tries bindings; it is its own view model
public:
    UIFormMVVMTest();
    ~UIFormMVVMTest() override;
    void OnStart() override;

    Property<std::string> Caption;
    Property<bool> ShowImage;
    Property<std::string> ButtonCaption;
    SelectableViewModelList<TestDataViewModel> Data;
    Property<int32_t> Pass, P1, P2; // the selected row's number, and two fixed ones
    UIAction<> OnCloseEvent;

    void OnShowImage() { ShowImage.SetValue(!ShowImage.Value()); }
    void OnPrev() { SelectBy(-1); }
    void OnNext() { SelectBy(1); }
    void OnClose() { InvokeUIAction(OnCloseEvent); }

private:
    void SelectBy(int32_t step);
    void ShowImageChanged();
    int32_t _index = 0;
    BOOST_DESCRIBE_CLASS(UIFormMVVMTest, (UIForm),
                         (Caption, ShowImage, ButtonCaption, Data, Pass, P1, P2, OnShowImage, OnPrev, OnNext, OnClose),
                         (), ())
};

class FormMvvmTestHolder : public ViewModelHolder<UIFormMVVMTest> {
    // The base described here is ViewModelHolderBase, not the template instance that the class
    // directly derives from.
    BOOST_DESCRIBE_CLASS(FormMvvmTestHolder, (ViewModelHolderBase), (), (), ())
};
class TestDataView : public ViewModelHolder<TestDataViewModel> {
    BOOST_DESCRIBE_CLASS(TestDataView, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
