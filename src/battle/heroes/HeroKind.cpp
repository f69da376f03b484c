/*
 * Holds what attacking and defending heroes share: the codes of their bullet and perk, the bullet
 * a hero makes when he deals damage, and the names and child units known ahead of the battle. The
 * bullet code comes from buffed properties, so a buff can change which unit it names. The same
 * bullet and perk codes feed both the prewarm labels and the list of children.
 */
#include "battle/heroes/HeroKind.h"

#include "battle/combat/UnitParams.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/text/Format.h"

namespace orvanta {

template <class Base> int32_t HeroKind<Base>::CodeOf(std::string_view classKey, std::string_view levelKey) const {
    // Class 5000 at level 3 gives 5003. If either is 0 the result is 0, which BuffedBulletItemCode
    // takes as none and answers with the code of the base class.
    const int32_t classId = this->GetBuffedProperty(classKey), level = this->GetBuffedProperty(levelKey);
    return classId != 0 && level != 0 ? classId + level : 0;
}

template <class Base> int32_t HeroKind<Base>::BuffedBulletItemCode() const {
    const int32_t code = CodeOf("BulletItemClassId", "BulletItemLevel");
    return code != 0 ? code : Base::BuffedBulletItemCode();
}

template <class Base> int32_t HeroKind<Base>::GetPerkPropertyInt(std::string_view key) const {
    return this->ReadPerkProperty(ConfigSections::heroes_perks, key);
}

template <class Base> void HeroKind<Base>::DealDamage(int64_t time, MapObjectType favouriteTarget) {
    this->HeroCreateBullet(time);
    Base::DealDamage(time, favouriteTarget);
}

template <class Base> void HeroKind<Base>::DealSplashDamage(int64_t time, MapObjectType favouriteTarget) {
    this->HeroCreateBullet(time);
    Base::DealSplashDamage(time, favouriteTarget);
}

template <class Base> MapObject::Names HeroKind<Base>::GetPrewarmLabels() const {
    MapObject::Names labels = Base::GetPrewarmLabels();
    if (this->SkinCode > 0) {
        Base::AddName(labels, Format("skin_class_{0}", this->SkinClass));
        Base::AddName(labels, Format("skin_{0}", this->SkinCode));
    }
    // A code of 0 or less names no unit and is skipped; a unit without a class_id gets its own
    // label but none for a class.
    for (const int32_t code : {BuffedBulletItemCode(), PerkCode()}) {
        if (code <= 0) continue;
        Base::AddName(labels, std::to_string(code));
        const int32_t classId =
            DictionaryUtils::GetIntOrDefault(this->ConfigQueryHelper->GetConfigAllUnitsByCode(code), "class_id", 0);
        if (classId > 0) Base::AddName(labels, Format(GlobalConstants::CommonFormat, classId));
    }
    return labels;
}

template <class Base> MapObject::Names HeroKind<Base>::GetPossibleSpawnConfigNames() const {
    MapObject::Names names = Base::GetPossibleSpawnConfigNames();
    for (const char* name : {"unit_code_on_cast_perk", "control_perk_code", "unit_code_after_cast_perk"})
        Base::AddName(names, name);
    return names;
}

template <class Base> std::vector<UnitParams> HeroKind<Base>::GetChildrenParams() const {
    std::vector<UnitParams> children = Base::GetChildrenParams();
    this->AddChild(children, BuffedBulletItemCode());
    this->AddChild(children, PerkCode());
    return children;
}

template <class Base> void HeroKind<Base>::OnSkinChanged() {
    // Forget leaves the rebuilding to run without waiting for it, so it may not have finished when
    // this returns.
    if (Heroplace) Heroplace->Reinstantiate().Forget();
}

// The bodies live in this file, so a hero on another base needs its own line here or it will not
// link.
template class HeroKind<Unit>;
template class HeroKind<UnitTargeted>;

} // namespace orvanta
