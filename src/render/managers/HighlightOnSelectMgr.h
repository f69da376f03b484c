#pragma once

#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/DataAsset.h"
#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class HiglightOnSelectPropHolder : public DataAsset {
public:
    ~HiglightOnSelectPropHolder() override;
    Color HiglightColor, RimHiglightColor;
    AnimationCurve HighlightCurve, HighlightPulseCurve; // factors of the colour's alpha: once, and then repeated
    BOOST_DESCRIBE_CLASS(HiglightOnSelectPropHolder, (DataAsset),
                         (HiglightColor, RimHiglightColor, HighlightCurve, HighlightPulseCurve), (), ())
};

// Makes the selected object glow and pulse, and the one under the cursor glow. An object has one highlight: a second
// start does nothing until the first is stopped.
class HighlightOnSelectMgr : public SubsystemMgrBase<HighlightOnSelectMgr> {
public:
    enum class HighlightType : int32_t { Select = 0, UnderCursor = 1 };
    HighlightOnSelectMgr();
    ~HighlightOnSelectMgr() override;

    void StartHiglightSelectForObject(SceneObject* in_obj);
    void StartHiglightUnderCursorForObject(SceneObject* in_obj, Callback<void()> updateBubbleAction);
    void StartHiglightForObject(SceneObject* in_obj, HighlightType highlightType, Callback<void()> updateBubbleAction);
    void StopHiglightSelectForObject(const SceneObject* obj); // of either kind
    void RemoveHighlightFromChildObject(const SceneObject* in_obj, const SceneObject* in_childObj);

protected:
    void OnMgrCreated() override;

private:
    class HiglightObjectHelper;
    Ref<HiglightOnSelectPropHolder> m_highlightOnSelectPropHolder, m_highlightUnderCursortPropHolder;
    std::unordered_map<const SceneObject*, Ref<HiglightObjectHelper>> m_higlightDictionary;
};

} // namespace orvanta
