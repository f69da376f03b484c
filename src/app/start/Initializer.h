#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AppLoadingProfiler;

// The entry object of the game's scene: starts the program step by step, then hands over to the application root.
class Initializer : public Component {
public:
    ~Initializer() override;
    void Construct(Container& container, LoggerOf<Initializer>& logger, AppLoadingProfiler& loadingProfiler);
    void OnStart() override;

    Task<> AddLevel();
    void InitializeOldSingletons();

private:
    Task<> Run();
    template <class T> Task<> RunTask();
    void Begin(std::string_view label, std::string_view line = {}); // of a step: times and logs it

    Container* _container = nullptr;
    LoggerOf<Initializer>* _logger = nullptr;
    AppLoadingProfiler* _loadingProfiler = nullptr;
};

} // namespace orvanta
