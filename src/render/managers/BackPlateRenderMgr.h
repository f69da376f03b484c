#pragma once

namespace orvanta {

class BackPlateDescHolder;
class MapObject;
enum class BACKPLATE_TYPE_ENUM : int32_t;

class BackPlateRenderMgr { // the plates under map objects
public:
    enum class MaterialQualityEnum : int32_t { Default = 0, Low = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(MaterialQualityEnum, Default, Low)

    bool DisablePlateRegistrationDebug = true; // reads backwards: true lets plates register
    void Setup(BackPlateDescHolder& holder);
    bool IsActive() const;
    void SetIsActive(bool value);
    MaterialQualityEnum MaterialQuality() const;
    std::string GetPlatformPrefabName(const MapObject& mapObject, BACKPLATE_TYPE_ENUM type) const; // "" for none
};

} // namespace orvanta
