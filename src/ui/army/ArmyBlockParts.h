#pragma once

#include "ui/army/UIAvailableTechnologyWidget.h"
#include "ui/forms/Shown.h"

namespace orvanta {

class CostValueType;
class SceneObject;

// The blocks of the army's management share these.

std::string FillText(int32_t current, int32_t max); // green when full; else the first number is red
std::string PriceText(const CostValueType& cost);   // its colour tells whether the player can pay

class UnitPages { // It shows a list in a few widgets, a page at a time. The page outlives a refresh while it exists.
public:
    void Turn(int32_t step) { _current += step; }

    template <class Widget, class Record>
    void Lay(const std::vector<Handle<Widget>>& widgets, const std::vector<Ref<Record>>& records,
             const Handle<SceneObject>& left, const Handle<SceneObject>& right) {
        const size_t size = std::max<size_t>(widgets.size(), 1);
        const auto total = int32_t((records.size() + size - 1) / size);
        _current = std::clamp(_current, 1, std::max(total, 1));
        SetShown(left, _current > 1);
        SetShown(right, _current < total);
        size_t index = size_t(_current - 1) * size;
        for (const Handle<Widget>& widget : widgets) {
            SetShown(widget, index < records.size());
            if (index < records.size()) widget->RefreshBase(records[index++]);
        }
    }

private:
    int32_t _current = 1;
};

class RemovalMarks { // It remembers how many units of each class are to go, while their records are made anew.
public:
    using Units = std::vector<Ref<AvailableTechnologyItem>>;

    static bool AnyIn(const Units& units);
    void Note(const Value& widget); // The player has marked one more on it.
    void PutOn(const Units& units) const;
    void Clear() { _counts.clear(); }
    bool IsEmpty() const { return _counts.empty(); }

private:
    std::map<int32_t, int32_t> _counts;
};

} // namespace orvanta
