/*
 * Collects facts about the device and its graphics into a map from name to text. The names are
 * fixed strings that the server knows, so their odd spellings, such as the space in "graphic API",
 * must stay.
 */
#include "core/settings/DeviceUtils.h"

#include "engine/base/text/Format.h"
#include "engine/draw/DrawSystem.h"
#include "engine/scene/SystemInfo.h"

namespace orvanta {

// Keeps the bytes from space to tilde. Bytes of other UTF-8 characters go whether char is signed
// or not: as negative numbers they are below the space, as positive ones above the tilde. "Zoë"
// becomes "Zo", and a name without ASCII becomes empty.
static std::string PrintableAscii(std::string text) {
    std::erase_if(text, [](char character) { return character < ' ' || character > '~'; });
    return text;
}

OrderedMap<std::string, std::string> DeviceUtils::GetSystemInfo() {
    const DeviceFacts& graphics = DrawSystem::Facts();
    OrderedMap<std::string, std::string> facts;
    // Numbers and flags become text here, so the map holds only strings.
    const auto add = [&facts](std::string name, const FormatArg& value) { facts.Set(name, Format("{0}", value)); };
    // The part serves as question and as name: "Shadows" is stored as "supportsShadows".
    const auto addSupport = [&add](std::string part) { add("supports" + part, SystemInfo::Supports(part)); };
    add("deviceModel", SystemInfo::DeviceModel());
    add("deviceName", PrintableAscii(SystemInfo::DeviceName()));
    add("deviceType", SystemInfo::DeviceType());
    add("deviceUniqueIdentifier", SystemInfo::DeviceUniqueIdentifier());
    add("graphicsDeviceID", graphics.Id);
    add("graphic API", graphics.Api);
    add("graphicsDeviceName", graphics.Name);
    add("graphicsDeviceVendor", graphics.Vendor);
    add("graphicsDeviceVendorID", graphics.VendorId);
    add("graphicsDeviceVersion", graphics.Version);
    add("graphicsMemorySize", graphics.MemoryMegabytes);
    add("graphicsShaderLevel", graphics.ShaderLevel);
    add("maxTextureSize", graphics.MaxTextureSize);
    // Every device of OpenGL ES 3 has it.
    add("npotSupport", "Full");
    add("operatingSystem", SystemInfo::OperatingSystem());
    add("processorCount", SystemInfo::ProcessorCount());
    add("processorType", SystemInfo::ProcessorType());
    add("supportedRenderTargetCount", graphics.RenderTargetCount);
    for (const char* part : {"3DTextures", "Accelerometer", "ComputeShaders", "Gyroscope", "ImageEffects", "Instancing",
                             "LocationService", "RenderTextures", "RenderToCubemap", "Shadows"}) {
        addSupport(part);
    }
    // A fixed number, not an answer from SystemInfo::Supports.
    add("supportsStencil", 1);
    addSupport("Vibration");
    add("systemMemorySize", SystemInfo::SystemMemorySize());
    return facts;
}

} // namespace orvanta
