-- situation: truce
-- Between two wars, who leads the squad chooses the fighters of the next one.
local form = "UIFormSelectWarMembers"
local function chosen() return text_of(form .. "/#CurrentSelectedCounterText") end
wait_for_map()
tap("UIFormSquadButton/SquadWarButton")
wait_for_object("UIFormSquadWarMainMVVM/#Choose")
pass(3)
picture("war_truce")
tap("UIFormSquadWarMainMVVM/#Choose")
wait_for_object(form .. "/#WarStateSwitchButton")
pass(1)
local before = chosen()
picture("war_choice")
local function leave_one_out()
    tap(form .. "/#WarStateSwitchButton")
    wait_until("one fewer fights", function() return chosen() ~= before end, 10)
end
leave_one_out()
go_back() -- What he has not sent does not count.
wait_until_closed(form)
settle()
tap("UIFormSquadWarMainMVVM/#Choose")
wait_for_object(form .. "/#WarStateSwitchButton")
settle()
expect("the choice that counts", chosen(), before)
leave_one_out()
picture("war_chosen")
tap(form .. "/#StartWarButton")
wait_until_sent()
wait_until("the map is back", function() return chosen() == "" end, 20)

-- The last war is over: who leaves now leaves none, but he gives up command.
tap("UIFormSquadWarMainMVVM/#Home")
tap("UIFormSquadButton/SquadButton")
wait_for_object("UIFormSquadControl/#ChatScrollList")
settle()
tap("UIFormSquadControl/#SquadMenu")
settle()
tap("UIFormSquadControl/#Menu/=Leave")
wait_for_object("UIFormMessageBox/#No")
expect("whether he is told of a war", texts_of("UIFormMessageBox"):find("at war") ~= nil, false)
expect("whether he is told of his command", texts_of("UIFormMessageBox"):find("give up command") ~= nil, true)
