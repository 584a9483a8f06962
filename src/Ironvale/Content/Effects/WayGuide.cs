using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Effects;

/// <summary>
/// Shows the player how to drive to the nearest goal, with arrows on the ground and a sound, whenever neither a goal nor an enemy is
/// in sight.
/// </summary>
internal sealed class WayGuide : Component
{
    // The arrows come back this many seconds after the last goal or enemy was in sight. Some disappear behind a tree for a moment.
    private const double Pause = 2;

    private double seenAt;

    /// <summary>The object of the <see cref="ArrowGo"/> and the <see cref="WayTrail"/>.</summary>
    public SceneObject Arrows { get; set; } = null!;

    /// <summary>Places the arrows and their guide into a match.</summary>
    public static void Place(CameraControl camera)
    {
        var arrows = new SceneObject("WayArrows", active: false);
        arrows.Add(new ArrowGo
        {
            m_CameraControl = camera,
            m_AudioSource = arrows.Add(new AudioSource
            {
                Clip = MomentSounds.Onwards,
                Group = GameMixer.InGameSounds,
                IsPositional = false,
            }),
        });
        arrows.Add<WayTrail>();
        new SceneObject("Guide").Add(new WayGuide { Arrows = arrows });
    }

    protected override void OnFrame()
    {
        if (GameManager.OwnTank is not { } own)
            return;
        // Keeps up with changes of the map one by one. Many at once would take long when the next way is needed.
        _ = WayGround.Mesh;
        var player = own.m_Instance;
        if (CameraControl.ShowsOpening || !own.IsAlive)
        {
            seenAt = double.NegativeInfinity;
            Arrows.Active = false;
            return;
        }
        if (MissionMark.s_List.Exists(mark => mark.IsBefore(player.Position)) || SeesEnemy(player))
            seenAt = Clock.GameTime;
        Arrows.Active = MissionMark.s_List.Count > 0 && Clock.HasPassed(seenAt, Pause);
    }

    private static bool SeesEnemy(SceneObject player) => GameManager.s_EntityInPlay.Exists(one =>
        (one.Get<Npc>() is not null || one.Get<PlayerIdentity>() is not null)
        && one.Get<IHealth>()?.IsDeath() == false && GameManager.AreEnemies(one, player)
        && MissionMark.CanShootAt(one, player.Position));
}
