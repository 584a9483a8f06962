using Ironvale.Content.Effects;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Match.Objectives;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>A place that a vehicle has to reach, or must not reach. A ring on the ground marks it.</summary>
/// <param name="X">The x coordinate of the middle.</param>
/// <param name="Z">The z coordinate of the middle.</param>
public sealed record Goal(float X, float Z)
{
    private static readonly Texture Ring = PaintRing("goal", width: 0.07f);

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
        var ring = new SceneObject("Ring", goal);
        AddRing(ring, Ring, Radius);
        ring.Add(new LeadingSign { m_Radius = Radius });
        if (IsMarked)
            MissionArrow.OfPlace.Place(goal.Position, parent: goal);
        return goal;
    }

    /// <summary>Paints a bright ring with a dark edge, which is visible on snow and on grass.</summary>
    /// <param name="name">The name of the texture.</param>
    /// <param name="width">The width of the ring, including its dark edge, as a share of the texture's width.</param>
    internal static Texture PaintRing(string name, float width) => new(name, 512, 512, painter => painter
        .Fill(Color.Black.WithAlpha(0))
        .Ring(new(0.5f), 0.48f, width, Color.FromRgb(0x1A2440))
        .Ring(new(0.5f), 0.48f, width * 0.6f, Color.FromRgb(0xFFA51E)));

    /// <summary>Adds a ring on the ground, which follows slopes.</summary>
    internal static void AddRing(SceneObject place, Texture ring, float radius)
    {
        place.Layer = GameLayers.Signs;
        place.Add(new GroundMark { Texture = ring, Region = Rect.One, Size = new Vector2(2 * radius / 0.96f) });
    }
}
