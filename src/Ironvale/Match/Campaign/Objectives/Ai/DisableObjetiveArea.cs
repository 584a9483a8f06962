using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match.Objectives;

/// <summary>Deactivates a stage, which is one of the parts that a level goes through.</summary>
public sealed class DisableObjetiveArea : ObjetiveAreaTask
{
    protected override void OnStart() => FindArea()?.Object.Active = false;

    protected override TaskResult OnTick() => TaskResult.Success;
}
