namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// A question, answered with Success or Failure within its tick. Parents that watch ask it again while others run.
/// </summary>
public abstract class ConditionTask : TreeTask
{
    internal sealed override bool IsCondition => true;
}
