/*
 * Answers questions about the machine and the running process from SDL, system calls and the text
 * files under /proc, /sys and /etc. The single facts go through Overridden, which prefers an entry
 * of Overrides() and measures only without one, whereas Memory and NetworkAddresses ask the system
 * directly. Facts that cannot be found come back as "Unknown", 0 or -1, depending on the method.
 * The player's identifier is the one fact that is also written to disk, in two copies under the
 * data folder.
 */
#include "engine/scene/SystemInfo.h"

#include <SDL.h>
#include <arpa/inet.h>
#include <ifaddrs.h>
#include <malloc.h>
#include <net/if.h>
#include <sys/utsname.h>
#include <unistd.h>

#include "engine/base/Guid.h"
#include "engine/base/Log.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"

namespace orvanta {

namespace {

// A file that cannot be opened gives an empty text, which callers take as "not known".
std::string FirstLine(const std::string& path) {
    std::ifstream file(path);
    std::string line;
    std::getline(file, line);
    return std::string(Strings::Trim(line));
}

// The first line with that name wins, so /proc/cpuinfo answers for its first processor. A value
// that starts with a quote loses its first and last character: PRETTY_NAME="Some Linux" gives Some
// Linux. The result is empty when the file or the name is missing.
std::string FieldOf(const std::string& path, std::string_view name, char separator) { // "name: value", "name=value"
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
        const size_t end = line.find(separator);
        if (end == std::string::npos || Strings::Trim(std::string_view(line).substr(0, end)) != name) continue;
        std::string value(Strings::Trim(std::string_view(line).substr(end + 1)));
        if (value.size() > 1 && value.front() == '"') value = value.substr(1, value.size() - 2);
        return value;
    }
    return {};
}

// T chooses how the override is converted, and kinds other than text, float and bool are read as
// integers. The measure is not run at all when an override exists.
template <class T, class Measure> T Overridden(std::string_view name, Measure measure) {
    const Value* value = SystemInfo::Overrides().Find(name);
    if (!value) return measure();
    if constexpr (std::is_same_v<T, std::string>)
        return value->ToText();
    else if constexpr (std::is_same_v<T, float>)
        return value->ToFloat();
    else if constexpr (std::is_same_v<T, bool>)
        return value->ToBool();
    else
        return value->ToInt();
}

std::string OrUnknown(std::string text) {
    return text.empty() ? "Unknown" : text;
}

} // namespace

Dictionary& SystemInfo::Overrides() {
    // The record is never freed, so it can still be read while other statics are destroyed at
    // exit.
    static const Ref<Dictionary>& overrides = *new Ref<Dictionary>(New<Dictionary>());
    return *overrides;
}

// With another identifier the player would be a stranger to his own base, so it is kept twice.
static std::string KeptIdentifier(const std::string& folder) {
    const std::array paths{folder + "/device", folder + "/device.copy"};
    // Only 32 lower-case hexadecimal digits count as whole, so a file cut short by a crash or
    // edited by hand is not taken for an identifier.
    const auto isWhole = [](const std::string& text) {
        return text.size() == 32 && text.find_first_not_of("0123456789abcdef") == std::string::npos;
    };
    std::array<std::string, 2> kept;
    std::ranges::transform(paths, kept.begin(), [](auto& path) { return std::string(Strings::Trim(FirstLine(path))); });
    const auto whole = std::ranges::find_if(kept, isWhole);
    // Files that exist without a whole identifier stop here. Making a new one would overwrite
    // them, and with them the last trace of who the player was.
    if (whole == kept.end() && std::ranges::any_of(paths, Files::Exists))
        throw FileError(paths[0] +
                        " is damaged. It names the player: restore it, or delete it and its copy to begin anew");
    // Either copy will do, the first being preferred. A new Guid loses its hyphens because isWhole
    // accepts nothing but the digits.
    const std::string identifier = whole != kept.end() ? *whole : Strings::Replace(Guid::Create().ToText(), "-", "");
    try {
        for (size_t i = 0; i < paths.size(); ++i)
            if (kept[i] != identifier) Files::Write(paths[i], Bytes(identifier.begin(), identifier.end()));
    } catch (const FileError& error) {
        // A failed write is logged and the identifier is still returned, so this run can go on
        // with it.
        Log::Write(LogKind::Error, nullptr, "the device's identifier could not be kept: {0}", error.Message());
    }
    return identifier;
}

// Names the player, and is part of preference keys: made once and kept.
std::string SystemInfo::DeviceUniqueIdentifier() {
    return Overridden<std::string>("DeviceUniqueIdentifier", [] {
        static std::string folder, identifier;
        // The identifier is read again when the data folder changes, since each folder holds its
        // own. The folder is stored after KeptIdentifier returns, so if that throws, the next call
        // tries again.
        if (identifier.empty() || folder != Application::DataFolder()) {
            identifier = KeptIdentifier(Application::DataFolder());
            folder = Application::DataFolder();
        }
        return identifier;
    });
}

std::string SystemInfo::DeviceModel() {
    return Overridden<std::string>("DeviceModel", [] {
        const std::string maker = FirstLine("/sys/class/dmi/id/sys_vendor"),
                          name = FirstLine("/sys/class/dmi/id/product_name");
        // Trimming removes the joining space when the maker or the name is empty, and with both
        // empty the result is "Unknown".
        return OrUnknown(std::string(Strings::Trim(maker + " " + name)));
    });
}

std::string SystemInfo::DeviceName() {
    return Overridden<std::string>("DeviceName", [] {
        char name[256] = {};
        // The last byte stays zero, so the name is terminated even when the system had to cut it.
        gethostname(name, sizeof(name) - 1);
        return OrUnknown(name);
    });
}

std::string SystemInfo::DeviceType() {
    return Overridden<std::string>("DeviceType",
                                   [] { return std::string(Application::IsMobile() ? "Handheld" : "Desktop"); });
}

std::string SystemInfo::OperatingSystem() {
    return Overridden<std::string>("OperatingSystem", [] {
        utsname names{};
        uname(&names);
        const std::string distribution = FieldOf("/etc/os-release", "PRETTY_NAME", '=');
        return std::string(names.sysname) + " " + names.release +
               (distribution.empty() ? "" : " (" + distribution + ")");
    });
}

std::string SystemInfo::ProcessorType() {
    return Overridden<std::string>("ProcessorType",
                                   [] { return OrUnknown(FieldOf("/proc/cpuinfo", "model name", ':')); });
}

int32_t SystemInfo::ProcessorCount() {
    return Overridden<int32_t>("ProcessorCount", [] { return std::max(1, SDL_GetCPUCount()); });
}

int32_t SystemInfo::ProcessorFrequency() {
    return Overridden<int32_t>("ProcessorFrequency", [] {
        // The file counts kHz.
        const std::string highest = FirstLine("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq");
        // A file with 4200000 gives 4200 MHz. Where it is missing, /proc/cpuinfo already counts in
        // MHz, and its fraction is dropped: 2893.2 becomes 2893.
        if (const auto frequency = Strings::ParseInt(highest)) return *frequency / 1000;
        return int32_t(Strings::ParseFloat(FieldOf("/proc/cpuinfo", "cpu MHz", ':')).value_or(0));
    });
}

int32_t SystemInfo::SystemMemorySize() {
    return Overridden<int32_t>("SystemMemorySize", [] { return SDL_GetSystemRAM(); });
}

float SystemInfo::BatteryLevel() {
    return Overridden<float>("BatteryLevel", [] {
        int percent = -1;
        const SDL_PowerState state = SDL_GetPowerInfo(nullptr, &percent);
        // The percentage stays negative when SDL cannot tell it, even if a battery is present. A
        // charge of 85 gives 0.85.
        const bool isKnown = state != SDL_POWERSTATE_UNKNOWN && state != SDL_POWERSTATE_NO_BATTERY && percent >= 0;
        return isKnown ? float(percent) / 100 : -1.0f;
    });
}

bool SystemInfo::Supports(std::string_view part) {
    return Overridden<bool>(part, [part] {
        // These are answered with true on every device, those in ofPhones only on a mobile one,
        // and a name in neither list gives false.
        static constexpr std::array ofGraphics{"3DTextures",      "Instancing", "RenderTextures",
                                               "RenderToCubemap", "Shadows",    "ImageEffects"};
        if (std::find(ofGraphics.begin(), ofGraphics.end(), part) != ofGraphics.end()) return true;
        static constexpr std::array ofPhones{"Accelerometer", "Gyroscope", "LocationService", "Vibration"};
        return Application::IsMobile() && std::find(ofPhones.begin(), ofPhones.end(), part) != ofPhones.end();
    });
}

// The system walks all gaps of the heap to count it, which takes milliseconds after some minutes of play, and callers
// ask twice a second.
static const struct mallinfo2& RecentHeap() {
    using Clock = std::chrono::steady_clock;
    thread_local struct mallinfo2 heap;
    // It starts at the clock's epoch, so the first call on a thread measures. After that the
    // thread gets its own figures back until ten seconds have passed.
    thread_local Clock::time_point next;
    if (const auto now = Clock::now(); now >= next) {
        heap = mallinfo2();
        next = now + std::chrono::seconds(10);
    }
    return heap;
}

MemoryCounters SystemInfo::Memory() {
    MemoryCounters counters;
    const struct mallinfo2& heap = RecentHeap();
    // Large blocks that malloc maps one by one are counted in hblkhd and not in arena. They are in
    // use as a whole, so they are added to both sums.
    counters.HeapSize = int64_t(heap.arena + heap.hblkhd);
    counters.HeapUsed = int64_t(heap.uordblks + heap.hblkhd);
    counters.TemporarySize = 0;
    std::ifstream file("/proc/self/statm");
    // The file counts pages, and the first number is read only to reach the second. With pages of
    // 4096 bytes, 25000 resident pages are 102400000 bytes. If reading fails, both stay 0.
    int64_t total = 0, resident = 0;
    file >> total >> resident;
    counters.TotalAllocated = resident * sysconf(_SC_PAGESIZE);
    // Callers divide by it.
    counters.TotalReserved = std::max<int64_t>({counters.TotalAllocated, counters.HeapSize, 1});
    // With 100 MB resident and a heap of 130 MB, 130 are reserved and 30 of them unused.
    counters.ReservedUnused = std::max<int64_t>(0, counters.TotalReserved - counters.TotalAllocated);
    return counters;
}

std::vector<NetworkAddress> SystemInfo::NetworkAddresses() {
    std::vector<NetworkAddress> addresses;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return addresses;
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        // An interface without an address is listed with a null pointer, so this test has to come
        // before the family is read.
        if (!one->ifa_addr || !(one->ifa_flags & IFF_UP)) continue;
        const int family = one->ifa_addr->sa_family;
        if (family != AF_INET && family != AF_INET6) continue;
        const void* bytes =
            family == AF_INET ? static_cast<const void*>(&reinterpret_cast<const sockaddr_in*>(one->ifa_addr)->sin_addr)
                              : &reinterpret_cast<const sockaddr_in6*>(one->ifa_addr)->sin6_addr;
        char text[INET6_ADDRSTRLEN] = {};
        inet_ntop(family, bytes, text, sizeof(text));
        const std::string name = one->ifa_name;
        // Loopback is tested first. Whatever is neither that nor has a "wireless" folder is called
        // "Ethernet", which includes virtual interfaces.
        const char* type = one->ifa_flags & IFF_LOOPBACK                           ? "Loopback"
                           : Files::Exists("/sys/class/net/" + name + "/wireless") ? "Wireless80211"
                                                                                   : "Ethernet";
        addresses.push_back({text, name, type, family == AF_INET6});
    }
    // The name and the address text were copied into strings above, so the list can go.
    freeifaddrs(all);
    return addresses;
}

} // namespace orvanta
