namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// A task that answers a question immediately with Success or Failure. Parents with a "watch" setting ask it again while later
/// tasks run.
/// </summary>
public abstract class ConditionTask : TreeTask
{
    internal sealed override bool IsCondition => true;
}
