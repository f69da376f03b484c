-- The account of the web page around the game signs the player in.
wait_for_home()
sign_in_at_portal("nemo")
wait_until("the account", function() return portal_player() ~= "" end, 20)
expect("the player", portal_player(), "portal_nemo")
