/*
 * Fixes Active at false and inherits all other behaviour from SwitchingOnTrigger.
 */
namespace Ironvale.Combat.Scenery;

public sealed class DisableOnTrigger : SwitchingOnTrigger
{
    protected override bool Active => false;
}
