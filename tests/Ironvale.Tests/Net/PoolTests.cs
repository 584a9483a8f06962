/*
 * Checks how objects are lent out and taken back, from the plain ObjectPool up to the scene's Pool
 * and the pool of behaviour trees. The tests take an object, let it leave the game in some way,
 * and then ask the pool whether it is still taken or look at what the next user gets. What a user
 * changed, such as a scale or a tree variable, must not reach the next one.
 */
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Tests.Net;

public class PoolTests : GameTest
{
    private static readonly Template Shell = new("shell", _ => { });
    private static readonly Template Crater = new("crater", o =>
    {
        o.Add(new GroundMark { FadeAfter = 1, FadeTime = 0 });
        o.Add<DecalPool>();
    });

    private readonly Pool pool;

    public PoolTests() => pool = new SceneObject("pool").Add<Pool>();

    [Fact]
    public void A_pool_gives_out_the_object_that_came_back_last_and_ignores_foreign_ones()
    {
        var made = new List<string>();
        var cleared = new List<string>();
        // Two strings are made at once with the parameter "early", numbered 0 and 1. The third
        // request finds the pool empty and makes "late 2" with its own parameter.
        var names = new ObjectPool<string>(Make, cleared.Add, pSize: 2, pParam: "early");
        string Make(object? kind)
        {
            made.Add($"{kind} {made.Count}");
            return made[^1];
        }

        var a = names.GetObject("late");
        var b = names.GetObject("late");
        var c = names.GetObject("late");
        Assert.Equal(["early 1", "early 0", "late 2"], new[] { a, b, c });
        names.PutObject(a);
        names.PutObject(b);
        names.PutObject(b);
        names.PutObject("foreign");
        // The second return of b and the foreign string are ignored, so neither is cleared.
        Assert.Equal([a, b], cleared);
        Assert.Equal([b, a, "late 3"], new[] { names.GetObject("late"), names.GetObject("late"), names.GetObject("late") });

        names.PutAllObjects();
        Assert.Empty(names.objectsInUse);
        Assert.True(names.ObjectIsPooled(c));
        // Of the strings in use, c was out the longest. Getting it first shows that PutAllObjects
        // put it back last.
        Assert.Equal(c, names.GetObject());
    }

    /// <summary>
    /// mayDestroy matters only for an object that is not out on loan: a foreign one is destroyed or
    /// just hidden, and a free one stays in the pool but causes a complaint if it was to be
    /// destroyed.
    /// </summary>
    [Theory]
    [InlineData("taken", true, "waits for its next use")]
    [InlineData("free", true, "waits for its next use")]
    [InlineData("free", false, "waits for its next use")]
    [InlineData("foreign", true, "is destroyed")]
    [InlineData("foreign", false, "is hidden")]
    public void An_object_that_leaves_the_game_returns_to_its_pool_if_it_has_one(string kind, bool mayDestroy, string outcome)
    {
        var what = kind == "foreign" ? Shell.Place() : pool.Take(Shell);
        if (kind == "free")
            pool.GiveBack(what);
        Util.RemoveNetworkInstance(what, mayDestroy);
        Assert.Equal(
            outcome,
            !what.IsAlive() ? "is destroyed" : what.Active ? "stays" : pool.Holds(what) ? "waits for its next use" : "is hidden");
        Assert.False(pool.IsTaken(what));
        Assert.Equal(
            kind == "free" && mayDestroy ? ["attemp to destroy object shell(Clone), but object is in the pool!"] : [],
            Complaints);
    }

    [Fact]
    public void An_effect_that_has_left_the_screen_is_used_again()
    {
        var smoke = new Template("smoke", static o => o.Add<DespawnOutOfScree>());
        var gone = pool.Take(smoke);
        var stays = pool.Take(smoke);
        stays.Require<DespawnOutOfScree>().AutoDespawn = false;
        foreach (var one in (SceneObject[])[gone, stays])
            one.Require<DespawnOutOfScree>().OnUnseen();
        Assert.Equal((false, true), (pool.IsTaken(gone), pool.IsTaken(stays)));
    }

    /// <summary>
    /// FadeAfter is 1 and FadeTime 0, so the crater is still taken after 0.9 s and back in the pool
    /// after 1.1 s.
    /// </summary>
    [Fact]
    public void A_crater_that_has_faded_is_used_again_in_its_first_size()
    {
        var ground = new SceneObject("poolScene").Add<Pool>();
        var crater = ground.Take(Crater);
        crater.LocalScale = new Vector3(7);
        GameLoop.StepFor(0.9);
        Assert.True(ground.IsTaken(crater));
        GameLoop.StepFor(0.2);
        Assert.Equal((false, Vector3.One), (ground.IsTaken(crater), crater.LocalScale));
    }

    [Fact]
    public void A_soldier_gets_a_behaviour_tree_without_the_memory_of_its_last_user()
    {
        var asset = TreeAsset.Read("guard", """{ "variables": { "Enemy": "text" }, "run": { "Wait": 9 } }""");
        var trees = new SceneObject("trees").Add<ExternalPoolBehavior>();
        // The unit starts inactive so that both components are in place before its activation
        // borrows and starts a tree.
        var unit = new SceneObject("unit", active: false);
        var runner = unit.Add<BehaviourTree>();
        unit.Add(new UsingExtenalBehaviorPool { m_ExternalBehaviorTree = asset, m_StartOnEnable = true });

        unit.Active = true;
        var lent = runner.Instance!;
        runner.Set("Enemy", "tank");
        // The tree waits for 9 and no time passes, so it is still running when the unit is
        // deactivated.
        Assert.Equal(TreeStatus.Running, runner.Status);
        unit.Active = false;
        Assert.Null(runner.Instance);
        unit.Active = true;
        Assert.Same(lent, runner.Instance);
        Assert.Equal("", runner.Get<string>("Enemy") ?? "");
        // The unit is active here, so BehaviorIsPooled is true for a tree on loan as well.
        Assert.True(trees.BehaviorIsPooled(lent));
    }
}
