using Ironvale.Combat.Damage;

namespace Ironvale.UI.Hud;

/// <summary>Shows over a vehicle how much health it has left.</summary>
public sealed class UIHealthBar : Component
{
    /// <summary>Whose health it shows, for its whole life.</summary>
    public void ConfigureUIHealt(IHealth health) { }
}
