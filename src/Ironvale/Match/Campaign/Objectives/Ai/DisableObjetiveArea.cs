using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match.Objectives;

/// <summary>Deactivates a stage of the level.</summary>
public sealed class DisableObjetiveArea : ObjetiveAreaTask
{
    protected override void OnStart() => FindArea()?.Object.Active = false;

    protected override TaskResult OnTick() => TaskResult.Success;
}
