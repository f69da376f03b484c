-- situation: settled
wait_for_map()

-- Friends who play as well, the most famous first.
tap("UIFormRanksButton/#Button")
tap("TopFriendsButton")
wait_until("there are friends", function() return text_of("TopFriendsSheet/#Name") ~= "" end, 10)

-- So many friends are worth something.
local spice = world("user", "resources", "spice")
tap("UIFormTop/#GetRewardButton")
wait_until("the reward for inviting them", function() return world("user", "resources", "spice") > spice end)
wait_until_sent()
