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
    // It is the highlight, and may be missing.
    Handle<CanvasGroup> BackCanvasGroup;
    // It plays the flash, and may be missing.
    Handle<Animation> SelectController;

    // The first parameter is the text.
    void RefreshBase(std::span<const Value> parameters) override;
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
    // The white style is for the rows, the blue one for the header.
    Handle<ZoFontStyle> WhiteFontStyle, BlueFontStyle;
    // They are the cells of the last refresh, the header first.
    std::vector<Handle<UIInfoCellWidget>> Cells;

    // The parameter is an InfoColumnData.
    void RefreshBase(std::span<const Value> parameters) override;
    void RefreshBase(const InfoColumnData* data);

private:
    BOOST_DESCRIBE_CLASS(UIInfoColumnWidget, (UIBase),
                         (InfoCellWidgetPrefab, ColumnLayout, WhiteFontStyle, BlueFontStyle), (), ())
};

// Is a small table, made of what it has and what is missing.
class UIInfoTableWidget : public UIBase {
public:
    ~UIInfoTableWidget() override;
    Handle<UIInfoColumnWidget> InfoColumnWidgetPrefab;
    Handle<HorizontalLayoutGroup> TableLayout;
    Handle<ZoText> InfoTableLabel;

    // The parameter is an InfoTableData.
    void RefreshBase(std::span<const Value> parameters) override;
    void RefreshBase(const InfoTableData* data);
    // Gives only the columns that are shown.
    std::vector<UIInfoColumnWidget*> Columns() const;

private:
    BOOST_DESCRIBE_CLASS(UIInfoTableWidget, (UIBase), (InfoColumnWidgetPrefab, TableLayout, InfoTableLabel), (), ())
};

} // namespace orvanta
