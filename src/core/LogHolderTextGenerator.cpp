/*
 * Builds the text of a log report: a header with times and device facts between two ruled lines,
 * then the messages in order of time. BuildLogsString joins the parts and lets the caller add
 * lines to the header, and SystemInfoData supplies the device line. The start time comes from
 * CreationDate, which fixes it on its first call.
 */
#include "core/LogHolderTextGenerator.h"

#include "core/LogHolderProcessor.h"
#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/base/Time.h"
#include "engine/draw/DrawSystem.h"
#include "engine/scene/SystemInfo.h"

namespace orvanta {

// The clock is read once, at the first call, and later calls return that moment. Startup has to
// call this early, or the report shows the time of whoever asked first as the start of the game.
DateTime LogHolderTextGenerator::CreationDate() {
    static const DateTime date = DateTime::UtcNow();
    return date;
}

static std::string LocalText(const DateTime& utc) {
    return utc.ToLocal().ToText("yyyy-MM-dd HH:mm:ss") + " GMT" + utc.ToLocal().ToText("zzz");
}

std::string LogHolderTextGenerator::BuildLogsString(const std::function<void(std::string&)>& headerAppender) const {
    const DateTime now = DateTime::UtcNow();
    std::string text = "==========\n";
    text += Format("Log generated at {0} UTC\n", now.ToText());
    text += Format("Log generated at {0}\n", LocalText(now));
    text += Format("Game started at {0} UTC\n", CreationDate().ToText());
    text += Format("Game started at {0}\n", LocalText(CreationDate()));
    // Counted by the engine's clock, not from CreationDate, so it may differ from the gap between
    // the times above.
    text += Format("Game started {0} seconds ago\n", Time::Real());
    text += SystemInfoData() + "\n";
    // An empty function would throw when called. The appender must end its own last line, as the
    // closing rule follows directly.
    if (headerAppender) {
        headerAppender(text);
    }
    text += "==========\n";

    std::vector<LogRec> records = _holder.Records();
    // Stable, so messages with the same time keep the order in which the holder gave them.
    std::stable_sort(records.begin(), records.end(),
                     [](const LogRec& a, const LogRec& b) { return a.TimeFromStart < b.TimeFromStart; });
    for (const LogRec& record : records) {
        text += record.Message + "\n";
    }
    return text;
}

std::string LogHolderTextGenerator::SystemInfoData() {
    const DeviceFacts& graphics = DrawSystem::Facts();
    std::string text;
    const auto add = [&text](std::string_view name, const FormatArg& value) {
        // The separator depends on text being empty, so the first pair has none: "deviceModel: A |
        // deviceName: B".
        text += (text.empty() ? "" : " | ") + Format("{0}: {1}", name, value);
    };
    add("deviceModel", SystemInfo::DeviceModel());
    add("deviceName", SystemInfo::DeviceName());
    add("deviceType", SystemInfo::DeviceType());
    add("deviceUniqueIdentifier", SystemInfo::DeviceUniqueIdentifier());
    add("graphicsDeviceID", graphics.Id);
    add("graphicsDeviceName", graphics.Name);
    add("graphicsDeviceVendor", graphics.Vendor);
    add("graphicsDeviceVendorID", graphics.VendorId);
    add("graphicsDeviceVersion", graphics.Version);
    add("graphicsMemorySize", graphics.MemoryMegabytes);
    add("graphicsShaderLevel", graphics.ShaderLevel);
    add("maxTextureSize", graphics.MaxTextureSize);
    add("npotSupport", "Full");
    add("operatingSystem", SystemInfo::OperatingSystem());
    add("processorCount", SystemInfo::ProcessorCount());
    add("processorType", SystemInfo::ProcessorType());
    add("processorFrequency", SystemInfo::ProcessorFrequency());
    add("supportedRenderTargetCount", graphics.RenderTargetCount);
    add("supports3DTextures", true); // as every device of OpenGL ES 3 does
    add("supportsAccelerometer", SystemInfo::Supports("Accelerometer"));
    add("supportsComputeShaders", SystemInfo::Supports("ComputeShaders"));
    add("supportsGyroscope", SystemInfo::Supports("Gyroscope"));
    add("supportsInstancing", true);
    add("supportsLocationService", SystemInfo::Supports("LocationService"));
    add("supportsShadows", SystemInfo::Supports("Shadows"));
    add("supportsVibration", SystemInfo::Supports("Vibration"));
    add("systemMemorySize", SystemInfo::SystemMemorySize());
    return text;
}

} // namespace orvanta
