using Ironvale.Content.Effects;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>A place that a vehicle has to reach, or must not reach. A ring on the ground marks it.</summary>
/// <param name="X">The x coordinate of the middle.</param>
/// <param name="Z">The z coordinate of the middle.</param>
public sealed record Goal(float X, float Z)
{
    private static readonly Material Shining = new("goal") { Emission = 0.6f };

    private static readonly Mesh Ring = BuildRing();

    public float Radius { get; init; } = 4;

    /// <summary>The layer of the vehicles that can reach the goal.</summary>
    public int Visitors { get; init; } = GameLayers.Players;

    /// <summary>Whether an arrow shows the goal.</summary>
    public bool IsMarked { get; init; } = true;

    /// <summary>Whether the goal disappears when it has been reached.</summary>
    public bool IsPrize { get; init; }

    public SceneObject Place(HeightField land)
    {
        var goal = new SceneObject("Goal") { Position = land.On(X, Z), Layer = GameLayers.IgnoreRaycast };
        goal.Add(new BoxCollider
        {
            Centre = new Vector3(0, 1.5f, 0),
            Size = new Vector3(Radius * 1.6f, 4, Radius * 1.6f),
            IsTrigger = true,
        });
        goal.Add(new TargetZone { Visitors = 1 << Visitors, IsPrize = IsPrize });
        var ring = new SceneObject("Ring", goal)
        {
            LocalPosition = new Vector3(0, 0.12f, 0),
            LocalScale = new Vector3(Radius, 1, Radius),
        };
        ring.Add(new MeshRenderer { Mesh = Ring, Material = Shining, CastsShadow = false });
        if (IsMarked)
            MissionArrow.OfPlace.Place(goal.Position, parent: goal);
        return goal;
    }

    /// <summary>Builds a bright ring with a dark edge, which is visible on snow and on grass.</summary>
    private static Mesh BuildRing()
    {
        var builder = new MeshBuilder().Vary(0);
        for (var i = 0; i < 24; i++)
        {
            builder.At(Vector3.Zero, i * 15)
                .Plain(0x1A2440).Box(new Vector3(0, 0, 0.95f), new Vector3(0.27f, 0.05f, 0.15f), 0)
                .Plain(0xFFA51E).Box(new Vector3(0, 0.04f, 0.95f), new Vector3(0.18f, 0.05f, 0.08f), 0);
        }
        return builder.Build("goal");
    }
}
