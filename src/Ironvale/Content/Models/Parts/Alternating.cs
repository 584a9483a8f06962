namespace Ironvale.Content.Models;

/// <summary>
/// Lets a gun fire from two barrels, by moving the muzzle that they share from one to the other and back at a fixed rate, even
/// while the gun is silent.
/// </summary>
public sealed class Alternating : Component
{
    /// <summary>The distance of each barrel from the middle, in metres.</summary>
    public float Reach { get; set; }

    public float TimesPerSecond { get; set; } = 1;

    protected override void OnPhysicsStep()
    {
        var side = (long)(Clock.GameTime * TimesPerSecond) % 2 == 0 ? Reach : -Reach;
        if (Object.LocalPosition.X != side)
            Object.LocalPosition = Object.LocalPosition with { X = side };
    }
}
