/*
 * Switches off the current stage's object on start, and succeeds even if the list lacks that
 * stage.
 */
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match.Objectives;

/// <summary>Closes a stage.</summary>
public sealed class DisableObjetiveArea : ObjetiveAreaTask
{
    protected override void OnStart() => FindArea()?.Object.Active = false;

    protected override TaskResult OnTick() => TaskResult.Success;
}
