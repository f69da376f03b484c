/*
 * Puts together a plain text dump: creation and start times, one line of device facts, the
 * caller's header lines, then the held log lines sorted by time. The lines are a copy taken from
 * the holder, so logging can go on while the text is built.
 */
#include "core/log/LogHolderTextGenerator.h"

#include "core/log/LogHolderProcessor.h"
#include "core/settings/DeviceUtils.h"
#include "engine/base/DateTime.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SystemInfo.h"

namespace orvanta {

DateTime LogHolderTextGenerator::CreationDate() {
    // The date is fixed by whichever call comes first, so Pipeline's constructor makes that call;
    // without it the first dump would set the start time.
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
    text += Format("Game started {0} seconds ago\n", Time::Real());
    text += SystemInfoData() + "\n";
    // An empty std::function throws when called, and empty is the default.
    if (headerAppender) {
        headerAppender(text);
    }
    text += "==========\n";

    std::vector<LogRec> records = _holder.Records();
    // Records gives one ring after the other, so the two have to be merged by time. The sort is
    // stable: lines with equal stamps, such as those of one frame, stay in order within their
    // ring, with the plain ring's lines first.
    std::stable_sort(records.begin(), records.end(),
                     [](const LogRec& a, const LogRec& b) { return a.TimeFromStart < b.TimeFromStart; });
    for (const LogRec& record : records) {
        text += record.Message + "\n";
    }
    return text;
}

std::string LogHolderTextGenerator::SystemInfoData() {
    constexpr std::string_view leftOut[] = {"graphic API", "supportsImageEffects", "supportsRenderTextures",
                                            "supportsRenderToCubemap", "supportsStencil"};
    std::string text;
    const auto add = [&text](std::string_view name, const FormatArg& value) {
        text += (text.empty() ? "" : " | ") + Format("{0}: {1}", name, value);
    };
    for (const auto& [name, value] : DeviceUtils::GetSystemInfo()) {
        if (std::ranges::find(leftOut, name) != std::end(leftOut)) {
            continue;
        }
        // The device's name is asked from SystemInfo and the listed value is passed over.
        add(name, name == "deviceName" ? SystemInfo::DeviceName() : value);
        // The frequency has no entry of its own in this loop's output; it follows the processor's
        // type and is absent when that is.
        if (name == "processorType") {
            add("processorFrequency", SystemInfo::ProcessorFrequency());
        }
    }
    return text;
}

} // namespace orvanta
