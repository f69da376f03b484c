-- situation: settled
-- The answer to an earlier question about a squad comes while another one's window waits for its own.
local form = "UIFormMicroPass/"
local function open_squad(row)
    tap(form .. "#squad_" .. row .. "/#Container")
    wait_for_object(form .. "#Menu/#Entry")
    rest(0.5)
    tap(form .. "#Menu/#Entry")
    wait_for_object("UIFormSquadInfo/#Close")
end
wait_for_map()
wait_for_object("UIFormMicroPassButton/#Button")
rest(1.5)
tap("UIFormMicroPassButton/#Button")
wait_for_object(form .. "#reward_1")
tap(form .. "#1")
wait_until("the bounty hunt is shown", function() return sees(form .. "#Fill") end)
tap(form .. "#TopSquads")
wait_for_object(form .. "#squad_2")
rest(0.5)
wait_until_sent()

faults('{"Late": 1}')
open_squad(1)
tap("UIFormSquadInfo/#Close")
wait_until("the squad is closed", function() return not sees("UIFormSquadInfo") end)
open_squad(2)
rest(5)
expect("the second squad's members are shown", sees("UIFormSquadInfo/#SquadMembersScrollList"), true)
