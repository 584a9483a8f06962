namespace Ironvale.Combat.Control;

public sealed partial class PlayMove
{
    public void applyUpgrades(bool pForce) { }
}
