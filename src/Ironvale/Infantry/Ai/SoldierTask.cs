using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>A step of a soldier's tree.</summary>
public abstract class SoldierTask : TreeTask
{
    /// <summary>Null for any other unit.</summary>
    protected Soldier? Soldier { get; private set; }

    protected override void OnWake() => Soldier = Object.Get<Soldier>();
}
