/*
 * Turns lists of records into scene rows. When a group's list value changes, it destroys the rows
 * it made before, copies its pattern object once for each record, puts the record into a new view
 * model and hands that to the holder on the copy. Field rows and line rows share this path and
 * differ in their record, view model and pattern types.
 */
#pragma once
// Info windows that the scripts fill show their rows through these.

#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "ui/infolines/LineInfoModel.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

class FieldInfoViewModel : public ViewModel<FieldInfoModel> {
public:
    Property<std::string> Name, Icon, ComparisonIcon, FieldValue;
    Property<bool> ComparisonMode;
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(FieldInfoViewModel, (), (Name, Icon, ComparisonMode, ComparisonIcon, FieldValue), (), ())
};

class LineInfoViewModel : public ViewModel<LineInfoModel> {
public:
    // Being static, this is one event for all line rows, so a listener can tell the rows apart
    // only by the arguments.
    static inline Event<RectTransform*, const std::string&> InfoButtonClicked; // the button, the description
    Property<std::string> Name, Icon, ComparisonIcon, ProgressDescription;
    Property<bool> ComparisonMode, ShowInfoButton;
    Property<Color> ProgressColor, NextProgressColor;
    Property<float> ProgressValue, NextProgressValue;
    void UpdateStaticData() override;
    void OnInfoButtonClicked(const Value& button);
    BOOST_DESCRIBE_CLASS(LineInfoViewModel, (),
                         (Name, Icon, ComparisonMode, ComparisonIcon, ProgressDescription, ProgressColor,
                          NextProgressColor, ProgressValue, NextProgressValue, ShowInfoButton, OnInfoButtonClicked),
                         (), ())
};

class FieldInfoViewModelHolder : public ViewModelHolder<FieldInfoViewModel> {
    BOOST_DESCRIBE_CLASS(FieldInfoViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class LineInfoViewModelHolder : public ViewModelHolder<LineInfoViewModel> {
    BOOST_DESCRIBE_CLASS(LineInfoViewModelHolder, (ViewModelHolderBase), (), (), ())
};

// It makes a row of each record. Without a list the rows stay as they are.
template <class Record, class RowViewModel>
class InfoRowGroup : public ValueViewBase<std::optional<std::vector<Record>>> {
public:
    void Clear() {
        // The member is emptied before the first object is destroyed, so _rows does not list rows
        // that are already going away.
        for (const Handle<SceneObject>& row : std::exchange(_rows, {})) DestroyObject(row.Get());
    }

protected:
    void Rebuild(const std::optional<std::vector<Record>>& records, const ViewModelHolderBase& pattern) {
        // A missing list and an empty one differ: an empty list goes on to Clear and leaves no
        // rows at all.
        if (!records) return;
        Clear();
        for (const Record& record : *records) {
            SceneObject& row =
                *_rows.emplace_back(SceneObject::Instantiate(pattern.GetSceneObject(), this->GetTransform()));
            // Shown explicitly, so the pattern itself may stay hidden in the scene.
            row.SetActive(true);
            const auto viewModel = New<RowViewModel>();
            viewModel->SetModel(record);
            // The pattern is a holder itself, so its copy has one to find here. The record went in
            // before this step, so the holder does not receive a view model without its model.
            row.GetComponent<ViewModelHolderBase>()->SetViewModel(viewModel);
        }
    }

private:
    std::vector<Handle<SceneObject>> _rows;
};

class FieldInfoGroupViewModel : public InfoRowGroup<FieldInfoModel, FieldInfoViewModel> {
    void OnValueChanged(const std::optional<std::vector<FieldInfoModel>>& list) override {
        Rebuild(list, *_fieldInfoViewModelHolder);
    }
    // It is dereferenced on each change, even when there is no list, so it must be set before the
    // first value arrives.
    Handle<FieldInfoViewModelHolder> _fieldInfoViewModelHolder;
    BOOST_DESCRIBE_CLASS(FieldInfoGroupViewModel, (ValueView), (), (), (_fieldInfoViewModelHolder))
};

class LineInfoGroupViewModel : public InfoRowGroup<LineInfoModel, LineInfoViewModel> {
    void OnValueChanged(const std::optional<std::vector<LineInfoModel>>& list) override {
        Rebuild(list, *_lineInfoViewModelHolder);
    }
    Handle<LineInfoViewModelHolder> _lineInfoViewModelHolder;
    BOOST_DESCRIBE_CLASS(LineInfoGroupViewModel, (ValueView), (), (), (_lineInfoViewModelHolder))
};

} // namespace orvanta
