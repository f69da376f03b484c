/*
 * Declares the class that announces progress as a status text. Its public methods differ in format
 * key, priority and arguments, and all of them end in the private SetStatus, which alone talks to
 * the page's library.
 */
#pragma once

namespace orvanta {

class LibModel;
class UserInfo;
class ZoIdWebGLLib;
template <class T> class LoggerOf;

class ZoIdStatus { // tells the friends on the web portal how far the player has come
public:
    ZoIdStatus(ZoIdWebGLLib& zoIdWebGLLib, LoggerOf<ZoIdStatus>& logger, UserInfo& userInfo, LibModel& libModel)
        : _zoIdWebGLLib(zoIdWebGLLib)
        , _logger(logger)
        , _userInfo(userInfo)
        , _libModel(libModel) {}
    void SetStatusEntryGame();
    void SetStatusVictoryInBattle();
    void SetStatusCommandCenterNewLvl(int32_t level);
    void SetStatusConstructionAndUpgrade(const std::string& name, int32_t level);
    void SetStatusAchievementUnlocked(const std::string& name);

private:
    std::string GetSquadText() const;
    void SetStatus(std::string_view formatKey, int32_t priority, std::vector<std::string> arguments = {});

    // All four are held by reference and not owned, so they must outlive this object.
    ZoIdWebGLLib& _zoIdWebGLLib;
    LoggerOf<ZoIdStatus>& _logger;
    UserInfo& _userInfo;
    LibModel& _libModel;
};

} // namespace orvanta
