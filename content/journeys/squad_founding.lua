-- situation: outpost
-- A new squad: a name that is taken, another one, and the pilots who join it while its commander writes to them.
wait_for_map()
finish(build(45201, 14, -14))
tap("UIFormSquadButton/SquadButton")
wait_for_object("UIFormSearchJoinCreateSquad/#CreateSquadButton")
settle()
tap("UIFormSearchJoinCreateSquad/#SearchSquadButton")
tap("UIFormSearchJoinCreateSquad/#SearchNoResultsYetInput")
type_text("Slow")
tap("UIFormSearchJoinCreateSquad/#MessagePanelSearchSquadButton")
wait_for_object("UIFormSearchJoinCreateSquad/=Slow Comets")
tap("UIFormSearchJoinCreateSquad/#CreateSquadButton")
settle()
local function found(name)
    tap("UIFormSearchJoinCreateSquad/#NewSquadNameInput")
    pass(1)
    type_text(name)
    pass(1)
    tap("UIFormSearchJoinCreateSquad/#Create")
    wait_for_object("UIFormMessageBox/=Yes")
    settle()
    tap("UIFormMessageBox/=Yes")
end
found("Slow Comets")
wait_for_object("UIFormMessages/=Another squad has this name", 10)
wait_for_object("UIFormSearchJoinCreateSquad/#Create")
settle()
found(" II") -- It is added to what stands there.
wait_for_object("UIFormSquadControl/#input", 30)
settle()

-- The list of members grows meanwhile, and takes no letter away. Pilots come by our clock.
set_speed(2)
local function members() return text_of("UIFormSquadControl/#SquadInfoCountersMembersSprite") end
local text = "Welcome aboard, all of you who fly with us from today on"
local before = members()
tap("UIFormSquadControl/#input")
pass(1)
for letter in text:gmatch(".") do
    type_text(letter)
    pass(0.5)
end
wait_until("somebody has come", function() return members() ~= before end, 60)
expect("what he has typed", text_of("UIFormSquadControl/#input/#Text"), text)
settled_picture("squad_founded")
