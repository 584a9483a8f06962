using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Engine.Tests.BehaviourTrees;

/// <summary>Base of the tests of behaviour trees.</summary>
public abstract class TreeWorld : World
{
    static TreeWorld() => TreeTypes.Include(typeof(TreeWorld).Assembly);

    protected TreeWorld() => Step.Calls.Clear();

    protected static List<string> Calls => Step.Calls;

    protected static BehaviourTree Plant(string json, string name = "unit")
    {
        var tree = new SceneObject(name).Add<BehaviourTree>();
        tree.Asset = TreeAsset.Read("test", json);
        return tree;
    }

    /// <summary>The hooks that were called since the last report.</summary>
    protected static string Report()
    {
        var report = string.Join(' ', Calls);
        Calls.Clear();
        return report;
    }
}

/// <summary>
/// A task that runs for some frames and then returns the result that the test has set. It records the calls of its hooks.
/// </summary>
public sealed class Step : TreeTask
{
    public static readonly List<string> Calls = [];

    public string Name = "";
    public int Frames;
    public bool Fails;
    public Action? AtTick;
    public Action? AtEnd;

    private int left;

    protected internal override void OnWake() => Calls.Add($"wake-{Name}-{Object.Name}");

    protected internal override void OnStart()
    {
        Calls.Add($"start-{Name}");
        left = Frames;
    }

    protected internal override TaskResult OnTick()
    {
        Calls.Add(Name);
        AtTick?.Invoke();
        return left-- > 0 ? TaskResult.Running : Fails ? TaskResult.Failure : TaskResult.Success;
    }

    protected internal override void OnEnd()
    {
        Calls.Add($"end-{Name}");
        AtEnd?.Invoke();
    }

    protected internal override void OnReset() => Calls.Add($"reset-{Name}");
}

/// <summary>A condition that holds once after each alarm, because checking it clears the alarm.</summary>
public sealed class Alarmed : ConditionTask
{
    public Shared<bool> Alarm = false;

    protected internal override TaskResult OnTick()
    {
        var rang = Alarm.Value;
        Alarm.Value = false;
        return rang ? TaskResult.Success : TaskResult.Failure;
    }
}
