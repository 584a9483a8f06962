namespace Ironvale.Engine.Physics;

/// <summary>The physical world of this process. It is simulated in steps of <see cref="Clock.PhysicsStep"/>.</summary>
public static class Simulation
{
    private static int lastSerial;
    private static int treeChanges;

    static Simulation() => GameLoop.Resetting += Reset;

    /// <summary>The acceleration by gravity, in metres per second squared.</summary>
    public static Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>The number of the current step or, between steps, of the next one.</summary>
    internal static int StepNumber { get; private set; }

    /// <summary>Whether any object has been given another parent since the last step.</summary>
    internal static bool HierarchiesChanged { get; private set; }

    /// <summary>Whether all contacts must be tested again in this step.</summary>
    internal static bool RulesChanged { get; private set; }

    internal static void AttachToLoop() => GameLoop.Attach(LoopPhase.Simulate, Step);

    internal static int NewSerial() => ++lastSerial;

    private static void Step()
    {
        HierarchiesChanged = treeChanges != SceneObject.TreeChanges;
        treeChanges = SceneObject.TreeChanges;
        RulesChanged = CollisionLayers.TakeChange();
        if (RulesChanged)
            Solids.UpdateAll();
        Scenery.Follow();
        // The search for contacts starts from changed colliders. A changed mesh is too large for that, so all contacts are tested
        // again instead.
        RulesChanged |= Scenery.Changed.Exists(static collider => collider is MeshCollider);
        Bodies.Prepare();
        Joint.HoldAll();
        if (Solids.Exist)
        {
            PairTable.Tidy(Solids.World.DynamicTree);
            Solids.World.Gravity = Gravity;
            Solids.World.Step(Clock.PhysicsStep, multiThread: false);
        }
        Bodies.Finish();
        Sensors.Follow();
        Contacts.Update();
        // Changes that components make when they are notified of contacts count for the next step.
        StepNumber++;
        Contacts.Tell();
    }

    private static void Reset()
    {
        Scenery.Reset();
        Bodies.Reset();
        Sensors.Reset();
        Contacts.Reset();
        Stirs.Reset();
        Solids.Reset();
        CollisionLayers.Reset();
        Gravity = new Vector3(0, -9.81f, 0);
        lastSerial = 0;
        StepNumber = 0;
    }
}
