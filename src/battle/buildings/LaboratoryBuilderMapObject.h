#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class LaboratoryBuilderMapObject : public BuilderMapObject { // researches the next levels of units
public:
    ~LaboratoryBuilderMapObject() override;
    bool CanResearchActual = false; // the base view clears it when the answer may have changed
    bool CanResearch();
    static void FillCanBuildClasses(const Dictionary* factoryConfig, Names& canBuildClasses);
    int32_t GetMaxFactoryLevel(int32_t factoryClass) const;

    void UpdateHintBubble() override;
    void SetupIconForProgress() override;
    bool IsLaboratory() const override { return true; }
    ResourceType GetConsumingResourceInWorkingState() const override;

private:
    bool FindsResearch() const;
    bool CanPayNextLevelOf(const std::string& unitClass) const;

    bool _canResearch = false;
};

} // namespace orvanta
