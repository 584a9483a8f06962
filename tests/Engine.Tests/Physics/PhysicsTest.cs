using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Physics;

/// <summary>Base of physics tests, with methods that build floors, blocks and crates.</summary>
public abstract class PhysicsTest : World
{
    protected static readonly Vector3 Up = Vector3.UnitY;

    /// <summary>A solid plate whose top is at height 0.</summary>
    protected static SceneObject Floor(float size = 200) => Block("floor", new Vector3(0, -0.5f, 0), new Vector3(size, 1, size));

    protected static SceneObject Block(string name, Vector3 at, Vector3 size, SceneObject? parent = null)
    {
        var block = new SceneObject(name, parent) { Position = at };
        block.Add(new BoxCollider { Size = size });
        return block;
    }

    /// <summary>A cube with sides of one metre and a body.</summary>
    protected static Body Crate(Vector3 at, Action<Body>? setUp = null, bool trigger = false, string name = "crate")
    {
        var crate = Block(name, at, Vector3.One);
        crate.Require<BoxCollider>().IsTrigger = trigger;
        return crate.Add(setUp);
    }

    protected static void Steps(int count, Action? beforeEach = null)
    {
        for (var i = 0; i < count; i++)
        {
            beforeEach?.Invoke();
            GameLoop.Step(Clock.PhysicsStep);
        }
    }

    protected static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.02f) =>
        Assert.True(
            Vector3.Distance(expected, actual) <= tolerance, $"Expected {expected} within {tolerance}, but it is {actual}");
}
