-- Frames go by, which `pass` does not wait for.
function settle(frames)
    for _ = 1, frames or 40 do coroutine.yield() end
end

-- It takes a picture when all has faded in.
function settled_picture(name)
    settle()
    picture(name)
    settle(2)
end

-- "2 692 left behind" reads as 2692.
function number_in(name) return tonumber((text_of(name):gsub("%D", ""))) or 0 end

-- A building that has reached a level shows what comes with it, one thing after the other.
function close_effects()
    wait_for_object("UIFormOpenObjectEffect/#Next")
    while sees("UIFormOpenObjectEffect") do
        tap("UIFormOpenObjectEffect/#Next")
        settle(60)
    end
end

function open_ways_to_earn() -- deduvas; the tasks' second sheet
    tap("UIFormTasksButton/#Button")
    wait_for_object("UIFormQuestControlManager")
    settle(60)
    tap("UIFormQuestControlManager/#Earn/Button")
    settle(60)
end
