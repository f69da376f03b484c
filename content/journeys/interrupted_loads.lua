-- situation: outpost
-- While a map loads the player begins anew, or looks at something else for a while. He gets home each time.
local function expect_home()
    wait_until("the base without a cover", function()
        local is_covered = sees("UIFormBlurScreen") or sees("UIFormPreloader")
        return has_root_tool() and sees("UIFormShopButton") and not is_covered
    end, 60)
end

wait_for_map()
expect_home()
for _, frames in ipairs({ 1, 8, 15, 30 }) do
    for _, interrupt in ipairs({ restart, come_back_late }) do
        command("visit", 0, { visit_name = "Kestrel" })
        for _ = 1, frames do coroutine.yield() end
        interrupt()
        expect_home()
    end
end

scan()
pass(2)
come_back_late()
expect_home()
