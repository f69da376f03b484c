#pragma once

#include "engine/base/Ref.h"
#include "features/zerg/ZergForgeBuffName.h"

namespace orvanta {

struct ZergBuffData;

class ZikkuratTutorial : public RefCounted { // It leads through the first feeding, with buffs that are only shown.
public:
    using ZergBuffData = orvanta::ZergBuffData;
    bool IsStarted() const;
    int32_t GetBuffValue(const ZergBuffData& data);
};

struct ZergBuffData {
    Handle<ZikkuratTutorial> Tutor;
    ZergForgeBuffName Property{};
    int32_t ZergCode = 0, CellId = 0, UnitCode = 0;
    float BaseValue = 0;
    bool TutorIsStarted() const { return Tutor && Tutor->IsStarted(); }
};

} // namespace orvanta
