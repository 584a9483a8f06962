/*
 * Checks how behaviour trees run their tasks: the order and results of parents, starting, pausing,
 * stopping, watched conditions, waits and exceptions. The tests plant trees whose leaves are
 * mostly Step tasks, which write each hook call into one shared list. Steps of the game loop then
 * drive the trees, and the tests compare the list or the tree's status with what they expect.
 * Report empties the list as it returns it, so each call shows just what happened since the one
 * before.
 */
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Engine.Tests.BehaviourTrees;

public class RunningTests : TreeWorld
{
    /// <summary>
    /// The expected text lists the ticks in order, then the answer. In "S B S succeeded" the slow
    /// step is still running after the first frame while B has succeeded; in the second frame S
    /// ends and B is not ticked again. In "S F failed" the failure decides at once, so B never
    /// starts.
    /// </summary>
    [Theory]
    [InlineData("""{ "Sequence": [A, FAILS, C] }""", "A F failed")]
    [InlineData("""{ "Selector": [FAILS, B, C] }""", "F B succeeded")]
    [InlineData("""{ "Parallel": [SLOW, B] }""", "S B S succeeded")]
    [InlineData("""{ "Parallel": [SLOW, FAILS, B] }""", "S F failed")]
    [InlineData("""{ "Repeat": { "times": 2, "do": [{ "Parallel": [A, B] }] } }""", "A B A B succeeded")]
    [InlineData("""{ "Parallel": { "firstDecides": true, "do": [SLOW, B, C] } }""", "S B succeeded")]
    [InlineData("""{ "Repeat": { "times": 3, "do": [A] } }""", "A A A succeeded")]
    [InlineData("""{ "Repeat": { "times": 2, "do": [{ "Repeat": { "times": 2, "do": [A] } }] } }""", "A A A A succeeded")]
    [InlineData("""{ "Repeat": { "until": "Failure", "do": [FAILS] } }""", "F succeeded")]
    [InlineData("""{ "Invert": [A] }""", "A failed")]
    [InlineData("""{ "Sequence": ["Wait", A] }""", "A succeeded")]
    public void Parents_run_their_children_and_answer_for_them(string node, string expected)
    {
        // Words stand for whole steps to keep the cases short. They are replaced before the single
        // letters, which count as steps when a bracket or comma follows: "A]" becomes { "Step":
        // "A" }].
        node = node.Replace("FAILS", """{ "Step": { "name": "F", "fails": true } }""")
            .Replace("SLOW", """{ "Step": { "name": "S", "frames": 1 } }""");
        foreach (var name in "ABC")
            node = node.Replace($"{name}]", $"{{ \"Step\": \"{name}\" }}]").Replace($"{name},", $"{{ \"Step\": \"{name}\" }},");
        // The wrapper turns the node's result into a tick. If the node succeeds, the sequence goes
        // on to "succeeded"; if it fails, the selector falls through to "failed".
        var tree = Plant(
            $$"""{ "run": { "Selector": [ { "Sequence": [ {{node}}, { "Step": "succeeded" } ] }, { "Step": "failed" } ] } }""");
        tree.Start();
        // This also leaves the bare Wait of the last case enough time to end.
        GameLoop.StepFor(1.1);

        // Records of hooks such as "start-A" contain a hyphen and are dropped, which leaves the
        // ticks.
        Assert.Equal(expected, string.Join(' ', Calls.Where(call => !call.Contains('-'))));
        Assert.Equal(TreeStatus.Inactive, tree.Status);
        Assert.Empty(TreeManager.Trees);
    }

    [Fact]
    public void Each_start_picks_one_child_at_random()
    {
        var tree = Plant("""{ "run": { "Repeat": [ { "Random": [ { "Step": "A" }, { "Step": "B" }, { "Step": "C" } ] } ] } }""");
        tree.Start();
        GameLoop.StepFor(1);
        // A Repeat without a count starts one round per frame, so a second of 60 frames gives 60
        // ticks. About 20 fall to each child, and the wide range below allows for chance.
        Assert.Equal(60, Calls.Count(call => call.Length == 1));
        Assert.All("ABC", name => Assert.InRange(Calls.Count(call => call == name.ToString()), 8, 35));
    }

    [Theory]
    [InlineData("Below", 2, false)]
    [InlineData("Below", 3, true)]
    [InlineData("Above", 2, false)]
    [InlineData("Above", 1, true)]
    [InlineData("Equal", 2, true)]
    [InlineData("Different", 2, false)]
    public void Two_rounds_are_compared_with_a_number(string comparison, int number, bool holds)
    {
        // Rounds starts at -1 and is raised by 3, so the comparison sees 2. "Below" 3 therefore
        // holds, and "Below" 2 does not.
        var tree = Plant($$"""
            { "variables": { "Rounds": { "int": -1 } },
              "run": { "Sequence": [
                { "Increase": { "variable": "$Rounds", "by": 3 } },
                { "Compare": { "value": "$Rounds", "is": "{{comparison}}", "to": {{number}} } }, { "Step": "A" } ] } }
            """);
        tree.Start();
        GameLoop.Step();
        Assert.Equal(holds, Calls.Contains("A"));
    }

    [Fact]
    public void A_wait_may_last_differently_each_time()
    {
        var tree = Plant("""
            { "run": { "Repeat": [ { "Sequence": [ { "Wait": { "seconds": 0.1, "atMost": 0.5 } }, { "Step": "A" } ] } ] } }
            """);
        // The leading 0 stands for the start, so that the first wait is measured like the others.
        var times = new List<double> { 0 };
        tree.FindTask<Step>()!.AtTick = () => times.Add(Clock.GameTime);
        tree.Start();
        GameLoop.StepFor(10);
        // Each time is paired with the one before it: ticks at 0.3 and 0.7 give waits of 0.3 and
        // 0.4.
        var waits = times.Skip(1).Zip(times, static (now, before) => now - before).ToList();
        // A wait ends on a frame, so it may last a little longer than the 0.5 seconds asked for.
        Assert.All(waits, static wait => Assert.InRange(wait, 0.1, 0.56));
        Assert.InRange(waits.Max() - waits.Min(), 0.2, 0.5);
    }

    [Fact]
    public void A_task_wakes_once_per_owner_and_starts_and_ends_with_each_run()
    {
        var tree = Plant("""{ "run": { "Step": "A" } }""", "first");
        tree.Start();
        // Start merely schedules the tree; even waking is left to the next step.
        Assert.Equal("", Report());
        GameLoop.Step();
        Assert.Equal("wake-A-first start-A A end-A", Report());
        tree.Start();
        GameLoop.Step();
        Assert.Equal("start-A A end-A", Report());
        // An object that is reused from a pool keeps its behaviour tree, which is restored first.
        tree.Instance!.Restore();
        tree.Start();
        GameLoop.Step();
        Assert.Equal("reset-A wake-A-first start-A A end-A", Report());

        var second = new SceneObject("second").Add<BehaviourTree>();
        // The same instance under another owner wakes again, so that tasks can take hold of the
        // new object.
        second.Instance = tree.Instance;
        second.Start();
        GameLoop.Step();
        Assert.Equal("wake-A-second start-A A end-A", Report());
        // A new asset brings new tasks, which wake for an owner that had already woken others.
        second.Asset = TreeAsset.Read("other", """{ "run": { "Step": "B" } }""");
        second.Start();
        GameLoop.Step();
        Assert.Equal("wake-B-second start-B B end-B", Report());
    }

    [Fact]
    public void Stopping_ends_what_runs_from_below_and_pausing_keeps_it()
    {
        var tree = Plant("""
            { "run": { "Parallel": [
              { "Step": { "name": "A", "frames": 9 } },
              { "Repeat": [ { "Step": { "name": "B", "frames": 9 } } ] } ] } }
            """);
        tree.Start();
        GameLoop.Step();
        tree.Pause();
        // Discards what was recorded up to the pause, so that the next report shows the paused
        // frame alone.
        Report();
        GameLoop.Step();
        Assert.Equal((TreeStatus.Paused, ""), (tree.Status, Report()));
        tree.Resume();
        // A frame without any time passing ticks nothing, even though the tree has been resumed.
        GameLoop.Step(0);
        Assert.Equal("", Report());
        GameLoop.Step();
        Assert.Equal("A B", Report());
        tree.Object.Active = false;
        Assert.Equal("end-A end-B", Report());
        // An inactive object's tree does not start, and the failed attempt is not made up for when
        // the object becomes active again.
        tree.Start();
        GameLoop.Step();
        Assert.Equal((TreeStatus.Inactive, ""), (tree.Status, Report()));

        tree.Object.Active = true;
        tree.Resume();
        GameLoop.Step();
        Assert.Equal((TreeStatus.Inactive, ""), (tree.Status, Report()));

        tree.Start();
        GameLoop.Step();
        Report();
        // Taking the instance away from a running tree ends its tasks first, as deactivating does.
        tree.Instance = null;
        Assert.Equal((TreeStatus.Inactive, "end-A end-B"), (tree.Status, Report()));
    }

    [Fact]
    public void No_task_starts_while_another_one_has_paused_the_tree()
    {
        var tree = Plant("""{ "run": { "Sequence": [ { "Step": "A" }, { "Step": "B" } ] } }""");
        // FindTask returns the first step, A. Its tick pauses the tree but still succeeds, so the
        // sequence would normally start B in the same frame.
        tree.FindTask<Step>()!.AtTick = tree.Pause;
        tree.Start();
        GameLoop.Step();
        Assert.DoesNotContain("B", Calls);
        tree.Resume();
        GameLoop.Step();
        // A appears once: its success was kept over the pause, and the sequence went on with B.
        Assert.Equal("A B", string.Join(' ', Calls.Where(call => call.Length == 1)));
    }

    [Fact]
    public void A_running_child_gives_way_when_an_earlier_condition_comes_true_and_the_answer_counts()
    {
        var tree = Plant("""
            { "variables": { "Alarm": "bool" },
              "run": { "Selector": { "watch": 0.1, "do": [
                { "Sequence": [ { "Alarmed": "$Alarm" }, { "Step": "defend" } ] },
                { "Step": { "name": "rest", "frames": 99 } } ] } } }
            """);
        // The clock runs for a second before the start, so an interval counted from time 0 instead
        // of from the start would let the watch act too early.
        GameLoop.StepFor(1);
        tree.Start();
        GameLoop.Step();
        tree.Set("Alarm", true);
        Report();
        GameLoop.StepFor(0.08);
        Assert.DoesNotContain("defend", Report());
        GameLoop.StepFor(0.05);
        // Alarmed clears the alarm when it is asked. If the selector asked again after the watch
        // had found it true, the sequence would fail; "defend" shows that the first answer was
        // used.
        Assert.EndsWith("end-rest start-defend defend end-defend", Report());
    }

    [Fact]
    public void A_sequence_that_took_over_tests_its_conditions_again_the_next_time()
    {
        var tree = Plant("""
            { "variables": { "Alarm": "bool" },
              "run": { "Repeat": [ { "Selector": { "watch": 0, "do": [
                { "Sequence": [ { "Alarmed": "$Alarm" }, { "Step": "defend" } ] },
                { "Step": { "name": "rest", "frames": 99 } } ] } } ] } }
            """);
        tree.Start();
        GameLoop.StepFor(0.1);
        tree.Set("Alarm", true);
        GameLoop.StepFor(2);
        // The repeated selector starts the sequence afresh in later rounds. Had it kept the
        // success from the takeover, "defend" would run again although the alarm is cleared.
        Assert.Equal(1, Calls.Count(static call => call == "defend"));
    }

    [Fact]
    public void A_wait_lasts_longer_in_slow_motion()
    {
        var tree = Plant("""{ "run": { "Sequence": [ { "Wait": 1 }, { "Step": "A" } ] } }""");
        Clock.TimeScale = 0.5f;
        tree.Start();
        // At half speed, 1.5 real seconds are 0.75 seconds of game time, short of the wait of 1.
        // The 0.7 that follow bring it to 1.1.
        GameLoop.StepFor(1.5);
        Assert.DoesNotContain("A", Calls);
        GameLoop.StepFor(0.7);
        Assert.Contains("A", Calls);
    }

    [Fact]
    public void A_watching_sequence_fails_when_its_condition_no_longer_holds()
    {
        var tree = Plant("""
            { "variables": { "Enemy": "object" },
              "run": { "Sequence": { "watch": 0, "do": [ { "IsSet": "$Enemy" }, { "Step": { "name": "attack", "frames": 99 } } ] } } }
            """);
        var enemy = new SceneObject("enemy");
        tree.Set("Enemy", enemy);
        tree.Start();
        GameLoop.StepFor(0.1);
        Assert.Equal(TreeStatus.Running, tree.Status);
        // A variable that holds a destroyed object no longer counts as set, so the watched
        // condition fails and ends the attack.
        enemy.Destroy();
        GameLoop.Step();
        Assert.Equal((TreeStatus.Inactive, "end-attack"), (tree.Status, Calls[^1]));
    }

    [Fact]
    public void A_task_may_give_its_tree_to_another_unit_from_inside_a_hook()
    {
        var old = Plant("""{ "run": { "Repeat": [ { "Sequence": [ { "Step": "A" }, { "Step": "B" } ] } ] } }""", "old");
        var next = new SceneObject("next").Add<BehaviourTree>();
        old.FindTask<Step>()!.AtEnd = HandOver;
        old.Start();
        GameLoop.Step();
        // All tasks wake before the first one starts. After the hand-over inside A's end hook, the
        // old tree must not go on to B, although the sequence would do so in the same frame.
        Assert.Equal("wake-A-old wake-B-old start-A A end-A reset-A reset-B", Report());
        GameLoop.Step();
        // No reset follows here, so the hook did not run a second time: Restore also cleared
        // AtEnd.
        Assert.Equal("wake-A-next wake-B-next start-A A end-A start-B B end-B", Report());
        Assert.Equal([next], TreeManager.Trees);

        void HandOver()
        {
            var instance = old.Instance!;
            old.Object.Destroy();
            // Restoring before the new owner takes the instance makes the tasks wake again, this
            // time with that owner.
            instance.Restore();
            next.Instance = instance;
            next.Start();
        }
    }

    [Fact]
    public void A_task_that_throws_fails_and_everything_else_goes_on()
    {
        var broken = Plant("""{ "run": { "Selector": [ { "Step": "A" }, { "Step": "B" } ] } }""");
        broken.FindTask<Step>()!.AtTick = () => throw new InvalidOperationException("no ammunition");
        var other = Plant("""{ "run": { "Step": "C" } }""");
        broken.Start();
        other.Start();
        GameLoop.Step();
        // The exception counts as A's failure, so the selector tries B, and the other tree is
        // still ticked in the same frame.
        Assert.Equal("A B C", string.Join(' ', Calls.Where(call => call.Length == 1)));
        Assert.Contains("no ammunition", Assert.Single(Complaints));
    }
}
