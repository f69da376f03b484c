-- situation: veteran
-- The overview of a full army: units are dismissed, the squad is asked for more, and the ship is found.
-- cannot bear work: a larger factory has room, and the army would be full no more
wait_for_base()
local overview = "UIFormArmyManagement"
local function units(name) return overview .. "/#UnitsManagementWidget/#" .. name end
local function gifts(name) return overview .. "/#SquadManagementWidget/#" .. name end
local function mark() tap(units("ReadyUnitsWidgets") .. "/#RemoveButton") end
tap("UIFormUnitsLimit/Button")
look(overview, "full_army")

local count = world("user", "units", "count")
mark()
look(units("RemoveUnitsButton"), "marked")
tap(units("CancelButton"))
expect("a way to dismiss units after a cancel", sees(units("RemoveUnitsButton")), false)
mark()
tap(units("RemoveUnitsButton"))
tap("UIFormMessageBox/#Yes")
wait_until("one unit's leaving", function() return world("user", "units", "count") == count - 1 end)

-- The mates answer at once. Who has to ask a second time must be quicker than they are.
set_speed(1)
tap(gifts("RequestButton"))
look("UIFormMessageInputYesNo", "request")
tap("UIFormMessageInputYesNo/#ApplyButton")
wait_until("the time of the next request", function() return text_of(gifts("TimerText")) ~= "" end)
look(overview, "requested")
local spice = has("spice")
tap(gifts("RequestButton"))
look("UIFormMessageBox", "request_now")
tap("UIFormMessageBox/#Yes")
wait_for_object("UIFormMessageInputYesNo")
expect("spice for the next request", has("spice") < spice, true)
tap("UIFormMessageInputYesNo/#CancelButton")
wait_until_closed("UIFormMessageInputYesNo")

tap(overview .. "/#EnergyManagementWidget/#GoButton")
wait_until_closed(overview)
wait_for_object("90100_info")
wait_until_sent()
