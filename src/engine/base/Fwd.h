#pragma once
// Every name of engine/base that a header may need before its own header is included.

namespace orvanta {

// References
class RefCounted;
template <class T> class Handle;
template <class T> class Ref;

// Errors, callbacks, clocks
class Error;
template <class Signature> class Callback;
template <class... Args> class Event;
enum class TimeKind : uint8_t;
class Time;
class TimeSource;
class TimeSpan;
class DateTime;
struct DateTimeOffset;

// Tasks and frames
class CancellationToken;
class CancellationSource;
class RunSlot;
enum class TaskStatus : uint8_t;
template <class T = void> class Task;
template <class T = void> class CompletionSource;
template <class T> class LazyTask;
template <class T> class Observable;
enum class FramePhase : uint8_t;
class Wait;
class Frame;
class Step;
class Routine;
class RoutineHandle;
class Routines;

// Values and text
enum class ValueKind : uint8_t;
class Value;
class Dictionary;
class List;
template <class K, class V> class OrderedMap;
template <class K, class V> class SlotMap;
class FormatArg;
class Regex;
class RegexMatch;
class Uri;
class Guid;

// Classes, services, signals
class ClassInfo;
class Container;
template <class T> class Bound;
template <class T, class... Args> class Factory;
template <class T> class Lazy;
class SignalBus;

// Logging
enum class LogLevel : uint8_t;
struct LogRecord;
class LogSink;
class Logger;
template <class T> class LoggerOf;
class LoggerFactory;
enum class LogKind : uint8_t;
class LogHandler;
class Log;

// Numbers and geometry
struct Vector2;
struct Vector3;
struct Vector4;
struct Quaternion;
struct Color;
struct Color32;
struct Rect;
struct Bounds;
struct Ray;
struct Plane;
struct Matrix4;
class RandomSource;

} // namespace orvanta
