/*
 * Reports the hardware and graphics abilities of a device as one flat record: battery, processor
 * and memory, then the graphics device with its feature flags and limits. The record computes and
 * checks nothing, so whoever fills it must set each value. Apart from the strings, the members
 * have no absent state; a value that was not set arrives as zero, false or the zero enumerator,
 * just like a measured one. The describe list below the record repeats its members in the same
 * order and has to change with it.
 */
#pragma once

#include "net/messages/Message.h"

namespace orvanta::Halvex {

// Unknown is 0, so a status left unset says unknown rather than naming a real state.
enum class SystemInformationRequestBatteryStatus : int32_t {
    Unknown = 0,
    Charging = 1,
    Discharging = 2,
    NotCharging = 3,
    Full = 4
};
BOOST_DESCRIBE_ENUM(SystemInformationRequestBatteryStatus, Unknown, Charging, Discharging, NotCharging, Full)

enum class SystemInformationRenderingThreadingMode : int32_t {
    // Also what an unset mode reads as, since RenderingThreadingMode starts at zero.
    Direct = 0,
    SingleThreaded = 1,
    MultiThreaded = 2,
    LegacyJobified = 3,
    NativeGraphicsJobs = 4,
    NativeGraphicsJobsWithoutRenderThread = 5
};
BOOST_DESCRIBE_ENUM(SystemInformationRenderingThreadingMode, Direct, SingleThreaded, MultiThreaded, LegacyJobified,
                    NativeGraphicsJobs, NativeGraphicsJobsWithoutRenderThread)

enum class SystemInformationRequestGraphicsDeviceType : int32_t {
    // The one negative number, so the underlying type has to stay signed.
    GameCoreScarlett = -1,
    OpenGL2 = 0,
    Direct3D9 = 1,
    Direct3D11 = 2,
    PlayStation3 = 3,
    // A real entry with the number 4, not the default: an unset device type is 0 and reads as
    // OpenGL2.
    Null = 4,
    // The numbers leave out 5, 7, 9, 10 and 20, so they do not fit a dense table, and a number
    // read from outside needs a check against the listed values.
    Xbox360 = 6,
    OpenGLES2 = 8,
    OpenGLES3 = 11,
    PlayStationVita = 12,
    PlayStation4 = 13,
    XboxOne = 14,
    PlayStationMobile = 15,
    Metal = 16,
    OpenGLCore = 17,
    Direct3D12 = 18,
    N3DS = 19,
    Vulkan = 21,
    Switch = 22,
    XboxOneD3D12 = 23,
    GameCoreXboxOne = 24,
    GameCoreXboxSeries = 25,
    PlayStation5 = 26,
    PlayStation5NGGC = 27
};
BOOST_DESCRIBE_ENUM(SystemInformationRequestGraphicsDeviceType, GameCoreScarlett, OpenGL2, Direct3D9, Direct3D11,
                    PlayStation3, Null, Xbox360, OpenGLES2, OpenGLES3, PlayStationVita, PlayStation4, XboxOne,
                    PlayStationMobile, Metal, OpenGLCore, Direct3D12, N3DS, Vulkan, Switch, XboxOneD3D12,
                    GameCoreXboxOne, GameCoreXboxSeries, PlayStation5, PlayStation5NGGC)

struct SystemInformationRequest {
    float BatteryLevel = 0;
    SystemInformationRequestBatteryStatus BatteryStatus{};
    std::optional<std::string> OperatingSystem;
    std::optional<std::string> ProcessorType;
    int32_t ProcessorFrequency = 0;
    int32_t ProcessorCount = 0;
    int32_t SystemMemorySize = 0;
    std::optional<std::string> DeviceUniqueIdentifier;
    std::optional<std::string> DeviceModel;
    int32_t GraphicsMemorySize = 0;
    std::optional<std::string> GraphicsDeviceName;
    std::optional<std::string> GraphicsDeviceVendor;
    int32_t GraphicsDeviceID = 0;
    int32_t GraphicsDeviceVendorID = 0;
    SystemInformationRequestGraphicsDeviceType GraphicsDeviceType{};
    // Graphics APIs differ in whether texture coordinates start at the top or the bottom; this
    // flag records which one applies.
    bool GraphicsUVStartsAtTop = false;
    std::optional<std::string> GraphicsDeviceVersion;
    int32_t GraphicsShaderLevel = 0;
    bool GraphicsMultiThreaded = false;
    SystemInformationRenderingThreadingMode RenderingThreadingMode{};
    bool HasHiddenSurfaceRemovalOnGPU = false;
    bool HasDynamicUniformArrayIndexingInFragmentShaders = false;
    bool SupportsShadows = false;
    bool SupportsRawShadowDepthSampling = false;
    bool SupportsMotionVectors = false;
    bool Supports3DTextures = false;
    bool SupportsCompressed3DTextures = false;
    bool Supports2DArrayTextures = false;
    bool Supports3DRenderTextures = false;
    bool SupportsCubemapArrayTextures = false;
    bool SupportsAnisotropicFilter = false;
    bool SupportsComputeShaders = false;
    bool SupportsGeometryShaders = false;
    bool SupportsTessellationShaders = false;
    bool SupportsRenderTargetArrayIndexFromVertexShader = false;
    bool SupportsInstancing = false;
    bool SupportsHardwareQuadTopology = false;
    bool Supports32bitsIndexBuffer = false;
    bool SupportsSparseTextures = false;
    int32_t SupportedRenderTargetCount = 0;
    bool SupportsSeparatedRenderTargetsBlend = false;
    int32_t SupportedRandomWriteTargetCount = 0;
    // An integer in spite of its name, unlike the flags around it; a change to bool would lose
    // values above 1.
    int32_t SupportsMultisampledTextures = 0;
    bool SupportsMultisampled2DArrayTextures = false;
    bool SupportsMultisampleAutoResolve = false;
    int32_t SupportsTextureWrapMirrorOnce = 0;
    // With a reversed depth buffer the near plane is 1 and the far plane 0, so depth comparisons
    // and clear values swap.
    bool UsesReversedZBuffer = false;
    int32_t MaxTextureSize = 0;
    int32_t MaxTexture3DSize = 0;
    int32_t MaxTextureArraySlices = 0;
    int32_t MaxCubemapSize = 0;
    int32_t MaxAnisotropyLevel = 0;
    int32_t MaxComputeBufferInputsVertex = 0;
    int32_t MaxComputeBufferInputsFragment = 0;
    int32_t MaxComputeBufferInputsGeometry = 0;
    // Domain and hull are Direct3D's names for the tessellation evaluation and control stages of
    // OpenGL and Vulkan.
    int32_t MaxComputeBufferInputsDomain = 0;
    int32_t MaxComputeBufferInputsHull = 0;
    int32_t MaxComputeBufferInputsCompute = 0;
    // Limit on a whole group, kept apart from the limits per axis below: axes of 128, 128 and 64
    // would multiply to 1048576, which can be far more than a device accepts in total.
    int32_t MaxComputeWorkGroupSize = 0;
    int32_t MaxComputeWorkGroupSizeX = 0;
    int32_t MaxComputeWorkGroupSizeY = 0;
    int32_t MaxComputeWorkGroupSizeZ = 0;
    int32_t ComputeSubGroupSize = 0;
    bool SupportsAsyncCompute = false;
    bool SupportsGpuRecorder = false;
    bool SupportsGraphicsFence = false;
    bool SupportsAsyncGPUReadback = false;
    bool SupportsRayTracing = false;
    bool SupportsSetConstantBuffer = false;
    // Offsets into a constant buffer must be multiples of this: with 256, an offset of 300 moves
    // up to 512. The default is 0, so test it before dividing by it.
    int32_t ConstantBufferOffsetAlignment = 0;
    // 64 bits wide, because a size such as 4294967296 does not fit in the 32-bit integers used for
    // the other limits.
    int64_t MaxGraphicsBufferSize = 0;
    bool HasMipMaxLevel = false;
    bool SupportsMipStreaming = false;
    bool UsesLoadStoreActions = false;
    bool SupportsConservativeRaster = false;
    bool SupportsMultiview = false;
    bool SupportsStoreAndResolveAction = false;
    bool SupportsMultisampleResolveDepth = false;
};
// A member missing here still compiles, but code that walks the description will not see it.
BOOST_DESCRIBE_STRUCT(
    SystemInformationRequest, (),
    (BatteryLevel, BatteryStatus, OperatingSystem, ProcessorType, ProcessorFrequency, ProcessorCount, SystemMemorySize,
     DeviceUniqueIdentifier, DeviceModel, GraphicsMemorySize, GraphicsDeviceName, GraphicsDeviceVendor,
     GraphicsDeviceID, GraphicsDeviceVendorID, GraphicsDeviceType, GraphicsUVStartsAtTop, GraphicsDeviceVersion,
     GraphicsShaderLevel, GraphicsMultiThreaded, RenderingThreadingMode, HasHiddenSurfaceRemovalOnGPU,
     HasDynamicUniformArrayIndexingInFragmentShaders, SupportsShadows, SupportsRawShadowDepthSampling,
     SupportsMotionVectors, Supports3DTextures, SupportsCompressed3DTextures, Supports2DArrayTextures,
     Supports3DRenderTextures, SupportsCubemapArrayTextures, SupportsAnisotropicFilter, SupportsComputeShaders,
     SupportsGeometryShaders, SupportsTessellationShaders, SupportsRenderTargetArrayIndexFromVertexShader,
     SupportsInstancing, SupportsHardwareQuadTopology, Supports32bitsIndexBuffer, SupportsSparseTextures,
     SupportedRenderTargetCount, SupportsSeparatedRenderTargetsBlend, SupportedRandomWriteTargetCount,
     SupportsMultisampledTextures, SupportsMultisampled2DArrayTextures, SupportsMultisampleAutoResolve,
     SupportsTextureWrapMirrorOnce, UsesReversedZBuffer, MaxTextureSize, MaxTexture3DSize, MaxTextureArraySlices,
     MaxCubemapSize, MaxAnisotropyLevel, MaxComputeBufferInputsVertex, MaxComputeBufferInputsFragment,
     MaxComputeBufferInputsGeometry, MaxComputeBufferInputsDomain, MaxComputeBufferInputsHull,
     MaxComputeBufferInputsCompute, MaxComputeWorkGroupSize, MaxComputeWorkGroupSizeX, MaxComputeWorkGroupSizeY,
     MaxComputeWorkGroupSizeZ, ComputeSubGroupSize, SupportsAsyncCompute, SupportsGpuRecorder, SupportsGraphicsFence,
     SupportsAsyncGPUReadback, SupportsRayTracing, SupportsSetConstantBuffer, ConstantBufferOffsetAlignment,
     MaxGraphicsBufferSize, HasMipMaxLevel, SupportsMipStreaming, UsesLoadStoreActions, SupportsConservativeRaster,
     SupportsMultiview, SupportsStoreAndResolveAction, SupportsMultisampleResolveDepth))

} // namespace orvanta::Halvex
