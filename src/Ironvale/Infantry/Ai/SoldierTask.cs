using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>Base of tasks in a soldier's behaviour tree.</summary>
public abstract class SoldierTask : TreeTask
{
    /// <summary>The soldier that runs the tree; null if the unit is not a soldier.</summary>
    protected Soldier? Soldier { get; private set; }

    protected override void OnWake() => Soldier = Object.Get<Soldier>();
}
