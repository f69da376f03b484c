#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class UICrystalsInfoPanel : public UIBase { // It counts the crystals and artefacts of the technology laboratory.
public:
    void SetupCounters(int32_t entityFr, int32_t entitySh, int32_t entityCr, int32_t shadowFr, int32_t shadowSh,
                       int32_t shadowCr, int32_t spiritFr, int32_t spiritSh, int32_t spiritCr, int32_t impulseFr,
                       int32_t impulseSh, int32_t impulseCr, int32_t boosters, int32_t statues, int32_t maxStatues);
};

} // namespace orvanta
