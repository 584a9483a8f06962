using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Effects;

/// <summary>An arrow that bounces above an objective of a level and points down at it.</summary>
public static class MissionArrow
{
    // The metres by which an arrow jumps.
    private const float Hop = 1;

    private static readonly Material Shining = new("mission arrow", Surface.Transparent) { Emission = 0.75f };

    public static readonly Template Template = Make(nameof(MissionArrow), 0xFFC23C);

    /// <summary>
    /// The arrow above a place or a box. It floats lower than the arrow of a unit, which has to be above the unit's health bar.
    /// </summary>
    public static readonly Template OfPlace = Make("PlaceArrow", 0xFFC23C, height: 1.8f);

    /// <summary>The arrow above an object that lies on the ground, such as a mine.</summary>
    public static readonly Template OfItem = Make("ItemArrow", 0xFFC23C, height: 0);

    /// <summary>The arrow above a unit that the player has to protect.</summary>
    private static readonly Template Friendly = Make("FriendlyArrow", 0x5FB4FF);

    /// <summary>The arrow above a soldier. Soldiers stand close together, and larger arrows would hide each other.</summary>
    private static readonly Template OfSoldier = Make("SoldierArrow", 0xFFC23C, height: 2.4f, scale: 0.42f);

    /// <summary>Creates an arrow that follows a unit.</summary>
    public static MissionMark Follow(HealthCustom target, bool isFriend = false)
    {
        var template = isFriend ? Friendly : target.Object.Get<Soldier>() is null ? Template : OfSoldier;
        var mark = template.Place(target.Position).Require<MissionMark>();
        mark.Targets.Add(target);
        return mark;
    }

    private static Template Make(string name, int colour, float height = 3.2f, float scale = 0.72f) => new(name, mark =>
    {
        mark.Add<MissionMark>();
        var front = new SceneObject("Front", mark);
        // An arrow that has to move down leaves the room for its jumps to the unit's health bar, which moves too.
        front.Add(new BeforeScenery
        {
            Top = height + 2.4f * scale + Hop,
            Size = new Vector2(3 * scale, 2.75f * scale + Hop),
        });
        var arrow = new SceneObject("Arrow", front) { LocalPosition = new Vector3(0, height, 0), Layer = GameLayers.Signs };
        arrow.Add(new MeshRenderer
        {
            // The dark rim makes the arrow stand out against sand and corn.
            Mesh = Template.Share(() => new MeshBuilder().Vary(0).At(Vector3.Zero, scale: scale)
                .Plain(0x3A2A10).Facet(
                    new(0, -0.35f, 0), new(-1.5f, 1.25f, 0), new(-0.62f, 1.25f, 0), new(-0.62f, 2.4f, 0),
                    new(0.62f, 2.4f, 0), new(0.62f, 1.25f, 0), new(1.5f, 1.25f, 0))
                .Plain(colour).Facet(
                    new(0, 0, -0.1f), new(-1, 1.07f, -0.1f), new(-0.4f, 1.07f, -0.1f), new(-0.4f, 2.2f, -0.1f),
                    new(0.4f, 2.2f, -0.1f), new(0.4f, 1.07f, -0.1f), new(1, 1.07f, -0.1f))
                .Build("mission arrow")),
            Material = Shining,
            CastsShadow = false,
        });
        arrow.Add(new AnimeArrow { m_rotate = false });
    });
}
