#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

// Researches the next levels of units.
class LaboratoryBuilderMapObject : public BuilderMapObject {
public:
    ~LaboratoryBuilderMapObject() override;
    // The base view clears this when the answer may have changed.
    bool CanResearchActual = false;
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
