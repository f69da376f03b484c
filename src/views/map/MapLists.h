#pragma once
// What the files of the map views do with their lists and jobs again and again.

#include "battle/objects/MapObject.h"
#include "core/tasks/Job.h"

namespace orvanta {

template <class T> T* FirstOf(const std::vector<Ref<T>>& list, auto fits) {
    const auto found = std::find_if(list.begin(), list.end(), [&](const Ref<T>& item) { return item && fits(*item); });
    return found != list.end() ? found->get() : nullptr;
}

template <class T> T* WithId(const std::vector<Ref<T>>& list, int32_t objectId) {
    return FirstOf(list, [objectId](const MapObject& obj) { return obj.ObjectId() == objectId; });
}

// Takes the first entry of the object out of each list that has one.
template <class... Lists> void RemoveFrom(const MapObject& obj, Lists&... lists) {
    const auto remove = [&obj](auto& list) {
        const auto found = std::find_if(list.begin(), list.end(), [&](const auto& item) { return item.get() == &obj; });
        if (found != list.end()) list.erase(found);
    };
    (remove(lists), ...);
}

inline void AddOnce(std::vector<Ref<MapObject>>& list, MapObject& obj) {
    if (std::find(list.begin(), list.end(), &obj) == list.end()) list.emplace_back(&obj);
}

template <class T, class... Choices> bool IsOneOf(T value, Choices... choices) {
    return ((value == choices) || ...);
}

// The objects of a table as they are now, for loops that may change the table.
template <class Table> std::vector<Ref<MapObject>> ObjectsOf(const Table& table) {
    std::vector<Ref<MapObject>> objects;
    for (const auto& [key, entry] : table) {
        if constexpr (requires { entry.begin(); })
            objects.insert(objects.end(), entry.begin(), entry.end());
        else
            objects.push_back(entry);
    }
    return objects;
}

// The routine waits its turn behind what the job still has to do.
inline void RunAfter(Ref<Job>& job, Routine routine) {
    if (JobHelper::is_running(job))
        job->createAndAddChildJob(std::move(routine));
    else
        job = Job::make(std::move(routine));
}

// The routine takes the place of what the job did.
inline void RunInstead(Ref<Job>& job, Routine routine) {
    JobHelper::kill_job(job);
    job = Job::make(std::move(routine), /*shouldStart=*/false);
    // The first step of the job may replace it again.
    Ref(job)->start();
}

} // namespace orvanta
