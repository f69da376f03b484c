-- situation: settled
wait_for_map()

-- Friends who play as well, the most famous first.
tap("UIFormRanksButton/#Button")
tap("TopFriendsButton")
wait_until("there are friends", function() return text_of("TopFriendsSheet/#Name") ~= "" end, 10)
