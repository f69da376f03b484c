#pragma once

namespace orvanta {

// The buttons of a message box
enum class ButtonsSetup : int32_t { YesNoClose = 0, YesNo = 1, YesClose = 2, Yes = 3, Close = 4, NoButtons = 5 };
BOOST_DESCRIBE_ENUM(ButtonsSetup, YesNoClose, YesNo, YesClose, Yes, Close, NoButtons)

} // namespace orvanta
