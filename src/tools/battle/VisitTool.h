#pragma once

#include "engine/base/Value.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapObject;
class UIFormPlayer;
class UIFormVisit;
struct Ray;

class VisitTool : public ToolBase { // the root tool of another player's base, which can only be looked at
public:
    explicit VisitTool(MapView* view) : ToolBase(view) { _supportOwnBackHandler = true; }
    Task<> SetupTool(CancellationToken token) override;
    void Destroy(bool stopAllJobs) override;
    void BackHandler() override { ReturnHomeHandler(); }
    void VisitNext() { VisitNextInternal(1); }
    void VisitPrevious() { VisitNextInternal(-1); }

private:
    void AddAllForms() override;
    void Listen(bool listen) override;
    void SetupFormVisit(UIFormVisit& form);
    void SetupFormPlayer(UIFormPlayer& form);
    void OnRaycastHit(const Ray& ray, float distance);
    void AddSelectedTool(MapObject* obj);
    void VisitNextInternal(int32_t step);
    void ReturnHomeHandler();

    bool _doNotProcessNext = false; // A building picked by its collider keeps its window for one more tap.
};

} // namespace orvanta
