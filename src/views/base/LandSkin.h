#pragma once

#include "engine/base/Value.h"
#include "features/skins/LandSkinsHelper.h"

namespace orvanta {

class LibModel;

// Finds the ground of a map, which each kind of map does in its own way.
class ILandSkinHelper : public RefCounted {
public:
    // There may be none.
    virtual Ref<AsteroidSkinPrefabData> GetLandData(const Ref<Dictionary>& world) = 0;
};

// Takes what the world says.
class DefaultLandSkinHelper : public ILandSkinHelper {
public:
    explicit DefaultLandSkinHelper(LibModel& libModel) : _libModel(libModel) {}
    ~DefaultLandSkinHelper() override;
    Ref<AsteroidSkinPrefabData> GetLandData(const Ref<Dictionary>& world) override;

protected:
    static Ref<AsteroidSkinPrefabData> Land(std::string path);

private:
    LibModel& _libModel;
};

// The debug console can put another land in its place, one for bases and one for battles.
class BuilderLandSkinHelper : public DefaultLandSkinHelper {
public:
    using DefaultLandSkinHelper::DefaultLandSkinHelper;
    Ref<AsteroidSkinPrefabData> GetLandData(const Ref<Dictionary>& world) override;
};

class BattleLandSkinHelper : public DefaultLandSkinHelper {
public:
    using DefaultLandSkinHelper::DefaultLandSkinHelper;
    Ref<AsteroidSkinPrefabData> GetLandData(const Ref<Dictionary>& world) override;
};

// Takes the land that a mission brings, unless the world names one.
class PveLandSkinHelper : public BattleLandSkinHelper {
public:
    PveLandSkinHelper(LibModel& libModel, Ref<Dictionary> missionConfig)
        : BattleLandSkinHelper(libModel)
        , _missionConfig(std::move(missionConfig)) {}
    Ref<AsteroidSkinPrefabData> GetLandData(const Ref<Dictionary>& world) override;

private:
    Ref<Dictionary> _missionConfig;
};

} // namespace orvanta
