/*
 * Describes one question to the scripts: which object, on which side, with which modules and
 * cards, and at what time. LuaMethod names the script function that answers, and ToDictionary
 * packs the fields for it, so a caller can send any kind of request through the base class.
 * GetCode and GetMapId give a cache the numbers to file the answer under.
 */
#pragma once

#include "config/ConfigQueryHelpers.h"
#include "scripting/lua/ICacheable.h"

namespace orvanta {

// Asks the scripts for the values of one map object, with everything that raises or lowers them.
class MapObjectValueRequest : public RefCounted, public ICacheable {
public:
    ~MapObjectValueRequest() override;

    // Starts as the enumerator of value 0, so a caller that means another section has to set it.
    ConfigSections ConfigSection{};
    bool Raw = false; // without buffs
    bool IsOpponent = false;
    int32_t Code = 0;
    int32_t MapId = 0; // 0: not about a placed object
    std::vector<int32_t> ModulesCodes;
    std::optional<std::vector<int32_t>> ActiveCardsCodes;
    bool DisableWorldBuffs = false;
    std::optional<int32_t> At; // server seconds; none: now

    int32_t GetCode() const override { return Code; }
    int32_t GetMapId() const override { return MapId; }
    // A new kind of request overrides this together with ToDictionary, so that the function named
    // here gets the fields it needs.
    virtual std::string_view LuaMethod() const { return "zo.getMapObjectConfig"; }
    virtual Ref<Dictionary> ToDictionary() const;
    // The two optional fields, ActiveCardsCodes and At, are not described, so code that walks the
    // described members does not meet them.
    BOOST_DESCRIBE_CLASS(MapObjectValueRequest, (),
                         (ConfigSection, Raw, IsOpponent, Code, MapId, ModulesCodes, DisableWorldBuffs), (), ())
};

class HeroValueRequest : public MapObjectValueRequest {
public:
    ~HeroValueRequest() override;
    int32_t SkinCode = 0, HeroId = 0;
    std::string_view LuaMethod() const override { return "zo.getHeroConfig"; }
    Ref<Dictionary> ToDictionary() const override;
    BOOST_DESCRIBE_CLASS(HeroValueRequest, (MapObjectValueRequest), (SkinCode, HeroId), (), ())
};

class ZergValueRequest : public MapObjectValueRequest {
public:
    ~ZergValueRequest() override;
    int32_t ZergCellId = 0;
    std::string_view LuaMethod() const override { return "zo.getZergConfig"; }
    Ref<Dictionary> ToDictionary() const override;
    BOOST_DESCRIBE_CLASS(ZergValueRequest, (MapObjectValueRequest), (ZergCellId), (), ())
};

} // namespace orvanta
