using Ironvale.Engine.Graphics.Drawing;

namespace Ironvale.Engine.Graphics;

/// <summary>
/// A floor above the ground, such as that of a bridge. It hides the marks on the ground below it, such as wheel tracks.
/// </summary>
public sealed class GroundDeck : Component
{
    // Marks must be at least this many metres lower than the deck to be below it. Higher ones are on the deck, or on the bank at
    // its end.
    private const float Step = 0.7f;

    /// <summary>What is lower than a mark on a deck by this many metres lies below the deck.</summary>
    internal const float Thickness = 0.4f;

    // Marks whose middle is up to this many metres beside the deck count as below it too, because they can extend under it.
    private const float Reach = 6;

    private static readonly List<GroundDeck> Running = [];

    /// <summary>The size along the object's right and forward, in metres.</summary>
    public Vector2 Size { get; set; }

    internal static bool Any => Running.Count > 0;

    protected internal override void OnEnabled() => Running.Add(this);

    protected internal override void OnDisabled() => Running.Remove(this);

    /// <summary>Whether a mark at this position is below a deck, or can extend under one.</summary>
    internal static bool IsAbove(Vector3 place)
    {
        foreach (var deck in Running)
        {
            if (place.Y > deck.Position.Y - Step)
                continue;
            var from = place - deck.Position;
            if (MathF.Abs(Vector3.Dot(from, deck.Object.Right)) < deck.Size.X / 2 + Reach
                && MathF.Abs(Vector3.Dot(from, deck.Object.Forward)) < deck.Size.Y / 2 + Reach)
                return true;
        }
        return false;
    }

    /// <summary>Whether a mark at this position lies on a deck.</summary>
    internal static bool Carries(Vector3 place)
    {
        foreach (var deck in Running)
        {
            var from = place - deck.Position;
            if (MathF.Abs(from.Y) < Step && MathF.Abs(Vector3.Dot(from, deck.Object.Right)) < deck.Size.X / 2
                && MathF.Abs(Vector3.Dot(from, deck.Object.Forward)) < deck.Size.Y / 2)
                return true;
        }
        return false;
    }

    internal static void ClearAll(QuadList quads)
    {
        foreach (var deck in Running)
            quads.Clear(deck.Position, deck.Object.Right * deck.Size.X / 2, deck.Object.Forward * deck.Size.Y / 2);
    }
}
