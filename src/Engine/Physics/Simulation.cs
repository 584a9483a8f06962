namespace Ironvale.Engine.Physics;

/// <summary>The physical world of this process, simulated in steps of <see cref="Clock.PhysicsStep"/>.</summary>
public static class Simulation
{
    private static int lastSerial;
    private static int treeChanges;

    static Simulation() => GameLoop.Resetting += Reset;

    /// <summary>Metres per second, each second.</summary>
    public static Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>The step that runs or comes next.</summary>
    internal static int StepNumber { get; private set; }

    /// <summary>Whether any object got another parent since the last step.</summary>
    internal static bool HierarchiesChanged { get; private set; }

    /// <summary>Whether all contacts must be tried anew in this step.</summary>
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
        // The search starts from what has changed, but a mesh is too large for that.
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
        // What the listeners change belongs to the next step.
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
