#pragma once

#include "battle/buildings/CommandCenterBuilderMapObject.h"
#include "battle/defences/CCWithCannonMapObjectHelper.h"

namespace orvanta {

// A command center that carries a cannon. It works while the cannon is upgraded.
class CCWithCannonBuilderMapObject : public CommandCenterBuilderMapObject, public ICCWithCannonMapObject {
public:
    ~CCWithCannonBuilderMapObject() override;
    static Ref<Dictionary> GetCC_CannonConfig(int32_t ccCode); // an empty item when there is none
    int32_t CannonCode() const override;
    int32_t CannonCodeOrDefault() const override;
    int32_t CannonLvl(int32_t defaultLvl) const override;
    void InitCannon();
    void OnChangeCannonLvl(int32_t in_newLvl);
    void CheckCcCannonScaffolding();

    void OnStateChanged() override;
    Names GetPrewarmLabels() const override;
    void Initialize(const Dictionary& objData) override;

private:
    int32_t _cannonLvl = -1; // the level that the module shows
};

} // namespace orvanta
