using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// A railing on the bank that leads vehicles onto a bridge, so that they don't fall beside it. It breaks when a vehicle drives
/// against its back, since those who come along the bank would be caught between it and the bridge.
/// </summary>
/// <param name="Template">Its template, which <see cref="Make"/> returns.</param>
/// <param name="Length">Its length in metres.</param>
public sealed record BridgeWing(Template Template, float Length)
{
    // The degrees by which the wings turn away from the bridge's side rails.
    private const float Turn = 42;

    // The damage that it takes, which a vehicle deals in about a quarter of a second.
    private const float Strength = 30;

    /// <summary>Returns the template of a wing. Keep it in a static field, so that it is known in network matches, too.</summary>
    /// <param name="name">The template's name.</param>
    /// <param name="length">The length in metres.</param>
    /// <param name="colour">The colour of the beams.</param>
    public static Template Make(string name, float length, int colour) => Cover.Make(
        name, new(length, Bridge.RailHeight + 0.3f, 0.25f), Strength, Build(length, colour), Cover.BuildPlanks(colour), colour,
        isRailing: true);

    /// <summary>Returns the four wings of a bridge between two banks, with their places and headings.</summary>
    public IEnumerable<(Template What, Vector3 At, float Heading)> Of(Bridge bridge, Vector3 from, Vector3 to)
    {
        foreach (var (bank, other) in ((Vector3, Vector3)[])[(from, to), (to, from)])
        {
            var away = Vectors.AlongGround(bank - other);
            var heading = MathF.Atan2(away.X, away.Z) * Rotations.ToDegrees;
            foreach (var side in (int[])[-1, 1])
            {
                var end = bank + Vector3.Cross(Vector3.UnitY, away) * (side * (bridge.Width / 2 + 0.15f));
                var along = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, heading + side * Turn, 0));
                // Its front is the side of the gorge.
                yield return (Template, (end + along * (Length / 2)) with { Y = from.Y }, heading + side * (Turn + 90));
            }
        }
    }

    private static Mesh Build(float length, int colour)
    {
        var b = new MeshBuilder().Vary(0.03f).Plain(colour)
            .Box(new(0, Bridge.RailHeight, 0), new(length, 0.16f, 0.22f), 0.04f)
            .Box(new(0, Bridge.RailHeight * 0.5f, 0), new(length, 0.12f, 0.12f), 0.02f);
        // A post at each end, and others between them.
        var gaps = (int)(length / 2.4f) + 1;
        for (var i = 0; i <= gaps; i++)
            b.Box(new(length * ((float)i / gaps - 0.5f), 0.3f, 0), new(0.26f, 1.7f, 0.26f), 0.05f);
        return b.Build("wing of a bridge");
    }
}
