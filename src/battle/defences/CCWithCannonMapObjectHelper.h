#pragma once

namespace orvanta {

class Dictionary;
class MapObject;

class ICCWithCannonMapObject { // The command center at home and in battle tells its view which cannon it carries.
public:
    virtual int32_t CannonCode() const = 0;
    virtual int32_t CannonCodeOrDefault() const = 0;
    virtual int32_t CannonLvl(int32_t defaultLvl) const = 0;

protected:
    ~ICCWithCannonMapObject() = default;
};

// Answers for the command centers of the world that is shown. A code of 0 means that there is no cannon.
class CCWithCannonMapObjectHelper {
public:
    static int32_t GetCannonCode(int32_t objectId);
    static int32_t CannonCode(const MapObject& mapObject);
    static int32_t CannonCodeOrDefault(const MapObject& mapObject);
    static int32_t CannonCodeOrDefault(int32_t objectId, const Dictionary* config);
    static int32_t GetCannonPerkCode(int32_t objectId);
    static int32_t GetCannonLevel(int32_t objectId);
    static int32_t GetCannonLevel(const MapObject& in_mapObject, int32_t in_defaultLvl);
    static int32_t GetCannonPerkBecomeAvailable(int32_t objectId); // the first level with a perk
    static int32_t GetCannonUpgradeTime(const MapObject& in_mapObject);
    static void AddPrewarmLabels(const MapObject& mapObject, std::vector<std::string>& labels);
};

} // namespace orvanta
