#pragma once

#include "ui/forms/UIBase.h"
#include "ui/infolines/InfoTableData.h"

namespace orvanta {

class Animation;
class CanvasGroup;
class HorizontalLayoutGroup;
class VerticalLayoutGroup;
class ZoFontStyle;
class ZoText;

class UIInfoCellWidget : public UIBase {
public:
    ~UIInfoCellWidget() override;
    Handle<ZoText> InfoText;
    Handle<CanvasGroup> BackCanvasGroup; // the highlight; may be none
    Handle<Animation> SelectController;  // the flash; may be none

    void RefreshBase(std::span<const Value> parameters) override; // the text of the first one
    void RefreshBase(const std::string& text);
    bool Selected() const { return _selected; }
    void SetSelected(bool selected) { _selected = selected; }
    void VisualSelect();
    void VisualDeselect();
    void PlaySelected();

private:
    bool _selected = false;
    BOOST_DESCRIBE_CLASS(UIInfoCellWidget, (UIBase), (InfoText, BackCanvasGroup, SelectController), (), ())
};

class UIInfoColumnWidget : public UIBase {
public:
    ~UIInfoColumnWidget() override;
    Handle<UIInfoCellWidget> InfoCellWidgetPrefab;
    Handle<VerticalLayoutGroup> ColumnLayout;
    Handle<ZoFontStyle> WhiteFontStyle, BlueFontStyle; // of the rows, of the header
    std::vector<Handle<UIInfoCellWidget>> Cells;       // of the last refresh, the header first

    void RefreshBase(std::span<const Value> parameters) override; // an InfoColumnData
    void RefreshBase(const InfoColumnData* data);

private:
    BOOST_DESCRIBE_CLASS(UIInfoColumnWidget, (UIBase),
                         (InfoCellWidgetPrefab, ColumnLayout, WhiteFontStyle, BlueFontStyle), (), ())
};

class UIInfoTableWidget : public UIBase { // a small table, made of what it has and what is missing
public:
    ~UIInfoTableWidget() override;
    Handle<UIInfoColumnWidget> InfoColumnWidgetPrefab;
    Handle<HorizontalLayoutGroup> TableLayout;
    Handle<ZoText> InfoTableLabel; // may be none

    void RefreshBase(std::span<const Value> parameters) override; // an InfoTableData
    void RefreshBase(const InfoTableData* data);
    std::vector<UIInfoColumnWidget*> Columns() const; // those that are shown

private:
    BOOST_DESCRIBE_CLASS(UIInfoTableWidget, (UIBase), (InfoColumnWidgetPrefab, TableLayout, InfoTableLabel), (), ())
};

} // namespace orvanta
