-- situation: veteran
-- A module is opened from the list of those that fit a cannon, and applied.
wait_for_base()
local cannon = take_action(10100, "info")
read_card("cannon")
tap(card .. "/#ModulesGroup/#AnimationGroup")
look("UIFormSelectModule/#Modules/#Info", "modules")
tap("UIFormSelectModule/#card_22/Button") -- It still lacks fragments.
pass(0.5)
expect("the list after a tap on a locked module", sees("UIFormSelectModule"), true)
tap("UIFormSelectModule/#Modules/#Info")
look("UIFormModuleInfo", "module")
tap("UIFormModuleInfo/#Apply/Button")
wait_until_closed("UIFormSelectModule")
expect("the module in its slot", world("cards", 21, "map_id"), cannon)
wait_until_sent()

-- Another cannon's list leads to the one that carries it.
close_card()
local other = object_of(10100, cannon + 1)
look_at_cell(world("map", other, "x"), world("map", other, "y"))
tap_object(other)
pass(1)
take_action(10100, "info", other)
read_card("another_cannon")
tap(card .. "/#ModulesGroup/#AnimationGroup")
tap("UIFormSelectModule/#card_21/#Where")
wait_until_closed("UIFormSelectModule")
wait_for_object("UIFormCursorMarker")

-- One that fits a wall stands below the other.
take_action(20100, "info")
read_card("wall")
tap(card .. "/#ModulesGroup/#AnimationGroup")
tap("UIFormSelectModule/#card_29/Button")
settled_picture("wall_modules")
wait_until_sent()
