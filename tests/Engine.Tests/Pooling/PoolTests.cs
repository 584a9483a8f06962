/*
 * Checks how a pool lends out scene objects built from a template and takes them back. Each test
 * takes instances of one template, returns them at once or after a delay, and looks at which
 * object the next Take hands out. The Counter component on each instance records what its hooks
 * saw, so the order of preparing, creating and enabling can be read afterwards.
 */
using Ironvale.Engine.Pooling;

namespace Ironvale.Engine.Tests.Pooling;

public class PoolTests : World
{
    private static readonly Template Shell = new("pooled shell", shell => shell.Add<Counter>());
    private readonly Pool pool;

    public PoolTests() => pool = new SceneObject("pool").Add<Pool>();

    [Fact]
    public void An_instance_is_prepared_before_it_is_active_and_its_created_hook_runs_only_once()
    {
        var parent = new SceneObject("launcher");
        // The owner is set in the prepare step and copied by OnEnabled, so "anna" in
        // OwnerWhenEnabled proves that prepare ran before the object became active.
        var first = pool.Take(Shell, new Vector3(1, 2, 3), parent: parent, prepare: o => o.Require<Counter>().Owner = "anna");
        Assert.Equal("anna", first.Require<Counter>().OwnerWhenEnabled);
        Assert.True(pool.GiveBack(first));
        Assert.False(first.ActiveInTree);

        // The turn is made while the object waits, so the identity rotation expected below shows
        // that Take resets what the last use left behind.
        first.Rotation = Rotations.FromEuler(0, 90, 0);
        var second = pool.Take(Shell, new Vector3(4, 5, 6), prepare: o => o.Require<Counter>().Owner = "bert");
        Assert.Same(first, second);
        Assert.True(second.ActiveInTree);
        Assert.Null(second.Parent);
        Assert.Equal((new Vector3(4, 5, 6), Quaternion.Identity), (second.Position, second.Rotation));
        Assert.Equal("bert", second.Require<Counter>().OwnerWhenEnabled);
        Assert.Equal(1, second.Require<Counter>().Created);

        // An instance that waits in the pool isn't destroyed with the parent that it had while it was used.
        pool.GiveBack(second);
        // This takes the waiting instance again, now under the parent, and returns it. If it
        // stayed a child while it waited, destroying the parent would destroy it too.
        pool.GiveBack(pool.Take(Shell, parent: parent));
        parent.Destroy();
        Assert.Same(second, pool.Take(Shell));
    }

    [Fact]
    public void A_delayed_return_does_not_hit_the_next_use()
    {
        var shell = pool.Take(Shell);
        // This return is due at 0.5 s, but the shell is returned by hand at 0.3 s and taken again.
        // The old return would fall due 0.2 s into the new use, well within the second stepped
        // below.
        pool.GiveBack(shell, 0.5);
        GameLoop.StepFor(0.3);
        pool.GiveBack(shell);
        Assert.Same(shell, pool.Take(Shell));
        GameLoop.StepFor(1);
        Assert.True(pool.IsTaken(shell));

        pool.GiveBack(shell, 0.5);
        // The return isn't carried out by the steps that make up the 0.5 s, but by the one that
        // follows them.
        GameLoop.StepFor(0.5);
        Assert.True(pool.IsTaken(shell));
        GameLoop.Step();
        Assert.False(pool.IsTaken(shell));
    }

    [Fact]
    public void It_tells_its_own_instances_from_others()
    {
        var shell = pool.Take(Shell);
        var stranger = Shell.Place();
        Assert.True(pool.Holds(shell) && !pool.Holds(stranger));
        Assert.False(pool.GiveBack(stranger));
        Assert.True(stranger.ActiveInTree);
        Assert.True(pool.GiveBack(shell));
        Assert.False(pool.GiveBack(shell)); // if the pool took the shell back twice, it would hand it out twice
        Assert.True(pool.Holds(shell) && !pool.IsTaken(shell));
        // Both instances are in use at the same time, so they must differ. A shell stored twice by
        // the repeated return above would come out for both calls.
        Assert.NotSame(pool.Take(Shell), pool.Take(Shell));
    }

    [Fact]
    public void A_destroyed_instance_is_never_handed_out()
    {
        var shell = pool.Take(Shell);
        pool.GiveBack(shell);
        shell.Destroy();
        Assert.False(pool.Holds(shell));
        Assert.True(pool.Take(Shell).IsAlive());
    }

    [Fact]
    public void Returned_instances_wait_unseen_and_go_with_their_pool()
    {
        pool.GiveBack(pool.Take(Shell));
        // A plain search skips the waiting instance because it is inactive, and only
        // includeInactive finds it.
        Assert.Empty(Scenes.FindAll<Counter>());
        var waiting = Scenes.FindAll<Counter>(includeInactive: true);
        var taken = pool.Take(Shell);
        Assert.Contains(taken.Require<Counter>(), waiting);

        Assert.Same(pool, Pool.Find("pool"));
        pool.Object.Destroy();
        Assert.Null(Pool.Find("pool"));
        Assert.Throws<KeyNotFoundException>(() => Pool.Require("pool"));
        // The instance in use outlives the pool, since only waiting ones go with it.
        Assert.Equal([taken.Require<Counter>()], Scenes.FindAll<Counter>(includeInactive: true));
    }

    private sealed class Counter : Component
    {
        public string Owner { get; set; } = "";
        public int Created { get; private set; }
        public string OwnerWhenEnabled { get; private set; } = "";

        protected internal override void OnCreated() => Created++;

        /// <summary>
        /// Keeps the owner as it was at the moment of enabling, so a value set later can't hide a
        /// wrong order.
        /// </summary>
        protected internal override void OnEnabled() => OwnerWhenEnabled = Owner;
    }
}
