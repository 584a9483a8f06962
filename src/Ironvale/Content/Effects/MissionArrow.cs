using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Effects;

/// <summary>An arrow that bounces above an objective of a level and points down at it.</summary>
public static class MissionArrow
{
    private static readonly Material Shining = new("mission arrow") { Emission = 0.75f };

    public static readonly Template Template = Make(nameof(MissionArrow), 0xFFC23C);

    /// <summary>The arrow above a unit that the player has to protect.</summary>
    private static readonly Template Friendly = Make("FriendlyArrow", 0x5FB4FF);

    /// <summary>Marks a target for as long as the target is alive.</summary>
    public static MissionMark Follow(HealthCustom target, bool isFriend = false)
    {
        var mark = (isFriend ? Friendly : Template).Place(target.Position).Require<MissionMark>();
        mark.Targets.Add(target);
        return mark;
    }

    private static Template Make(string name, int colour) => new(name, mark =>
    {
        mark.Add<MissionMark>();
        var front = new SceneObject("Front", mark);
        front.Add<BeforeScenery>();
        var arrow = new SceneObject("Arrow", front) { LocalPosition = new Vector3(0, 4.6f, 0) };
        arrow.Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Vary(0)
                .Plain(colour).Cylinder(new Vector3(0, 1.1f, 0), Vector3.Zero, 0.75f, 0.02f, 4)
                .Cylinder(new Vector3(0, 2, 0), new Vector3(0, 1.1f, 0), 0.3f, 0.3f, 4)
                .Build("mission arrow"),
            Material = Shining,
            CastsShadow = false,
        });
        arrow.Add<AnimeArrow>();
    });
}
