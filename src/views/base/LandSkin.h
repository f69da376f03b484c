#pragma once

#include "engine/base/Value.h"
#include "features/skins/LandSkinsHelper.h"

namespace orvanta {

class LibModel;

class ILandSkinHelper : public RefCounted { // each kind of map finds its ground in its own way
public:
    virtual Ref<AsteroidSkinPrefabData> GetLandData(const Ref<Dictionary>& world) = 0; // may be none
};

class DefaultLandSkinHelper : public ILandSkinHelper { // what the world says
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

class PveLandSkinHelper : public BattleLandSkinHelper { // a mission brings its own, unless the world names one
public:
    PveLandSkinHelper(LibModel& libModel, Ref<Dictionary> missionConfig)
        : BattleLandSkinHelper(libModel)
        , _missionConfig(std::move(missionConfig)) {}
    Ref<AsteroidSkinPrefabData> GetLandData(const Ref<Dictionary>& world) override;

private:
    Ref<Dictionary> _missionConfig;
};

} // namespace orvanta
