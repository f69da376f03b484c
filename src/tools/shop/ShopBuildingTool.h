/*
 * Declares the page that sells buildings, which drives the shop form and a preview object on the
 * map together. ShopTool fills a SetupData, creates the tool and adds it as a child. Clicks on the
 * form pick an object, while touch, drag and raycast hits on the map supply the positions for its
 * preview, and the chosen cell goes to Accept.
 */
#pragma once

#include "core/values/Int2.h"
#include "tools/chain/PreviewDrag.h"
#include "tools/chain/ToolBase.h"
#include "ui/shop/ShopItemDetails.h"

namespace orvanta {

class Job;
class SelectionData;
class UIShopItem;

// Runs a page of buildings: the player picks one, finds a place for its preview, and builds it there.
class ShopBuildingTool : public ToolBase {
public:
    // ShopTool fills these fields by position in a braced list, so a new or moved member changes
    // what that call sets.
    struct SetupData {
        MapView* View = nullptr;
        ShopCategory Category = ShopCategory::None;
        ShopCatalogue ShopItems;
        Ref<UIFormProxy> Proxy; // the shop's form
        // ShopTool passes -1 when it opens a section's page, where no object is recommended.
        int32_t ScrollToRecommendedObjClassId = -1;
    };

    static Ref<ShopBuildingTool> Create(SetupData setup);
    explicit ShopBuildingTool(SetupData setup);
    ~ShopBuildingTool() override;

    Task<> SetupTool(CancellationToken cancellationToken) override;
    void Destroy(bool stopAllJobs) override;
    void BackHandler() override { CloseShop(); }
    void EndPreviewObject(bool stopAllJobs, bool hideChess);
    void ScrollToRecommendedObj(int32_t classId);

protected:
    void AddAllForms() override;
    void RemoveAllForms() override;

private:
    void Listen(bool listen) override;
    void RefreshPage();
    void OnShopItemHighlightedEventHandler(UIShopItem& card, bool highlighted);
    void OnScrollWasDragged();
    void CloseShop();

    void ItemClickHandler(const UIEventArgs& args);
    void BuildCheckCallback(const Value& code);
    void BuildFactory();
    void PointAtUnitsLab();
    void OnSkinChanged(const Value&);
    void OnPortBuiltHandler(const Value&);
    Ref<ActionBase> BuildAt(Int2 cell, bool dryOnly = false) const;
    AfterAction CloseAfterTakingIds(int32_t count);

    MapObject* Preview() const; // none unless one stands on the map
    Task<> BeginPreviewObject(std::optional<Int2> justBuilt);
    Int2 NextCell(MapObject& preview, Int2 justBuilt);
    void MovePreviewTo(Int2 cell);
    bool UpdateObjectPlaneSelection(const Vector3& position, Int2 cell);
    void OnTouchDownHandler(const Vector3& hit);
    void OnDragHandler(const Vector3& hit);
    void OnRaycastHit(const Vector3& hit);
    void OnSelectedObjectButtonClicked(const UIEventArgs& args);
    void Accept(Int2 cell);

    // The category and the form are fixed for the tool's life, so ShopTool replaces the child to
    // show another category.
    const ShopCategory _category;
    const Ref<UIFormProxy> _proxy;
    // Just _objCode has a default here, so the constructor has to set the scroll id.
    int32_t _scrollToRecommendedObjClassId, _objCode = 0;
    bool _preview = false;
    bool _clearCursorMarkerToolOnScrollDrag = false;
    Ref<SelectionData> _objectSelectionPlane;
    Handle<SceneObject> _radiusPrefab;
    std::string _radiusPrefabCode;
    Ref<Job> _animateScaleJob;
    PreviewDrag _drag;
    Int2 _lastBuildPos;
};

} // namespace orvanta
