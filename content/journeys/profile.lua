-- situation: veteran
wait_for_map()

-- What others see of the player, and how well his command center is armed.
tap("ViewProfileBtn")
wait_for_object("CommandCenterButton")
tap("CommandCenterButton")
wait_for_object("UIFormCommandCenter")
expect("the center's ratings are known", text_of("Attack/#Value") ~= "0.00", true)
expect("the rating of a base that has all it may have", text_of("Defence/#Value"), "13.00")
expect("how full its bar is", text_of("Defence/#Percent"), "100.00%")
settled_picture("ratings")
tap("UIFormCommandCenter/#Close")

-- His fame counts for his squad.
wait_for_object("PlayerSquadFameText")
tap("LoyaltyInfoButton")
wait_until("his part is told", function() return text_of("AboveRankInfo"):find("Rank 1") end, 10)
tap("UIFormInvariantContentGui/#Close")

-- A medal explains itself, and a hero has his card.
tap("SquadTournamentWidget/#Face")
local function is_explained() return text_of("UIFormUserProfile/#UIPopupInfoTextWidget") ~= "" end
wait_until("it has explained itself", is_explained, 10)
settle()
tap("SquadTournamentWidget/#Face")
wait_until("a second tap closes that", function() return not is_explained() end, 10)
drag(640, 100, 640, 250)
rest(0.5)
tap("Heroes/#Button")
wait_for_object("UIFormInfoAndUpgrade")

tap("UIFormInfoAndUpgrade/#Close")

-- So has the ship.
for _ = 1, 3 do drag(640, 100, 640, 520) end
rest(0.5)
tap("Ship/#Root")
wait_until("its card is open", function() return text_of("UIFormInfoAndUpgrade/#Title") == "Command Ship" end, 10)
tap("UIFormInfoAndUpgrade/#Close")
settle()
tap("UIFormUserProfile/#Close")
settle()

-- When he opens it again, it begins with himself.
tap("ViewProfileBtn")
local function is_named() return text_of("UIFormUserProfile/#PlayerNameCounter") ~= "" end
wait_until("his name", is_named, 10)
settled_picture("profile")
