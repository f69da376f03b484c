// The classes of this folder, for headers that only name them.
#pragma once

namespace orvanta {

// A name alone is enough for pointers, references and function declarations. A header that derives
// from a class, holds it by value or calls its methods has to include the definition.
class AdMediation;
class AdQuality;
class AnalyticsService;
class AttributionService;
class CallInterceptor;
class CrashReports;
class CrashScope;
class DeviceSignIn;
class GameServices;
class GzipStream;
class Haptics;
class HostPage;
class HubClient;
class HubLog;
class HubPeer;
class InAppWebView;
class InAppWebViews;
class MessageReader;
class MessageWriter;
class NativeBridge;
class NativeObject;
class NotificationCentre;
class OnlineServices;
class PendingCall;
class PerformanceTuner;
class ProtectedStore;
class PushMessaging;
class RemoteConfiguration;
class RpcChannel;
class RpcServer;
class ScriptFunction;
class ScriptHost;
class ScriptTable;
class ShareSheet;
class SocialNetwork;
class StoreServices;
class StreamReader;
class StreamWriter;
class SystemPermissions;
class WebRequest;
class WebServer;

// Kept apart from the classes, as the keyword should match the one in the definition: some
// compilers warn when they differ.
struct AdInfo;
struct CrashReport;
struct DuplexCall;
struct NotificationContent;
struct NotificationDelivery;
struct RemoteValue;

} // namespace orvanta
