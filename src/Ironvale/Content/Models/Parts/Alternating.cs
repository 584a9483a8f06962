namespace Ironvale.Content.Models;

/// <summary>Lets two barrels shoot in turn: its object, the muzzle they share, goes from the one to the other and back.</summary>
public sealed class Alternating : Component
{
    /// <summary>How far to the side each is, in metres.</summary>
    public float Reach { get; set; }

    public float TimesPerSecond { get; set; } = 1;

    // Every peer finds the same barrel by the match's clock, nearly, and needs no word about it.
    protected override void OnPhysicsStep()
    {
        var side = (long)(Clock.GameTime * TimesPerSecond) % 2 == 0 ? Reach : -Reach;
        if (Object.LocalPosition.X != side)
            Object.LocalPosition = Object.LocalPosition with { X = side };
    }
}
