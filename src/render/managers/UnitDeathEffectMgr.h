#pragma once

#include "render/managers/UniqueMaterialMgrBase.h"
#include "render/managers/UnitDeathEffectHolder.h"

namespace orvanta {

class Unit;

// Burns the bodies of dead units away. A burnt body stays burnt until its effect is cleared.
class UnitDeathEffectMgr : public UniqueMaterialMgrBase<UnitDeathEffectMgr> {
public:
    UnitDeathEffectMgr();
    ~UnitDeathEffectMgr() override;

    // False: nothing is described for this class, skin and animation. The first keeps the unit's view for long enough.
    bool ApplyUnitDeathEffect(Unit& in_unitMapObject, std::optional<int32_t>& deathEffectId);
    bool ApplyUnitDeathEffect(int32_t unitClassId, SceneObject* gameObj, std::optional<int32_t>& deathEffectId,
                              int32_t& out_timelenghtInMs);
    void ClearUnitFromDeathEffect(int32_t deathEffectId);
    void ClearAll();
    void FillUnitDeathEffectMap(UnitDeathEffectHolder& holder);

protected:
    void OnMgrCreated() override;
    EFFECT_TYPE_ENUM EffectType() const override { return EFFECT_TYPE_ENUM::INCINERATION; }

private:
    class UnitDeathEffectWorker;
    using KeyByClassIdAndSkinIdHolder = std::pair<int32_t, int32_t>;
    struct Body {
        SceneObject& Object;
        Transform& Place;
        std::optional<int32_t> UnitId;
    };
    std::optional<int32_t> Start(KeyByClassIdAndSkinIdHolder key, std::string_view animation, const Body& body,
                                 int32_t& lengthInMs);

    Ref<UnitDeathEffectHolder> _holder;
    std::map<KeyByClassIdAndSkinIdHolder, const UnitClassDeathEffectDesc*> _unitDeathEffectDescMap;
    std::map<int32_t, std::unique_ptr<UnitDeathEffectWorker>> _unitDeathEffectWorkerDictionary;
    int32_t _lastEffectId = 0;
    RunSlot _updateJob;
};

} // namespace orvanta
