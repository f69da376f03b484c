-- situation: camp
-- An order that the player has seen accepted stays, whatever the server says of the one before.
announce("fsc_tstore_failed") -- a coupon that does not exist
wait_for_map()
wait_until_sent()

local function order_after_coupon(coupon, object, answers_late)
    local code = world("map", object, "code")
    if answers_late then faults('{"Late": 1}') end
    command("promo_coupon_use", 0, { coupon = coupon })
    if answers_late then rest(1) end
    command("upgrade", object)
    rest(4)
    wait_for_map()
    wait_until_sent()
    finish(object)
    wait_until_sent()
    expect("after " .. coupon .. ", object " .. object, world("map", object, "code"), code + 1)
end

order_after_coupon("WRONG", object_of(30200), false) -- Both go out together.
order_after_coupon("WRONG", object_of(30300), true)
order_after_coupon("COMET", object_of(30400), true) -- Its answer holds a world without the order.
restart()
expect("the storage of the server", world("map", object_of(30200), "code"), 30202)
