-- situation: gifted
-- He is shown once what the shop has for him, and opens a parcel.
wait_for_map()
pass(3)
settled_picture("new_in_the_shop")
close_effects()
local parcel = 1
while world("map", parcel, "code") ~= 91115 do parcel = parcel + 1 end
look_at_cell(-20, -3)
command("gather", parcel)
finish(parcel)
pass(0.2)
picture("opened")
wait_until_sent()

restart()
wait_for_map()
pass(3)
settle()
expect("what is shown again", sees("UIFormOpenObjectEffect"), false)
