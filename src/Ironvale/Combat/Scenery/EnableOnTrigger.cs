/*
 * Counterpart of DisableOnTrigger: the same base class, with Active fixed at true.
 */
namespace Ironvale.Combat.Scenery;

public sealed class EnableOnTrigger : SwitchingOnTrigger
{
    protected override bool Active => true;
}
