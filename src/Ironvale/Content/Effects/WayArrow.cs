using Ironvale.Combat.Control;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.UI.Framework;

namespace Ironvale.Content.Effects;

/// <summary>
/// A large arrow in the middle of the screen that shows the way when a new stage, the next part of a level, begins, or when the
/// player has driven away from all objectives.
/// </summary>
internal static class WayArrow
{
    private const float Height = 9;

    private static readonly Material Shining = new("way arrow") { Emission = 0.75f };

    private static readonly Mesh Look = new MeshBuilder().Vary(0)
        .Plain(0xFFC23C).Cylinder(new Vector3(0, 0, -2.2f), new Vector3(0, 0, 0.3f), 0.5f, 0.5f, 4)
        .Cylinder(new Vector3(0, 0, 0.3f), new Vector3(0, 0, 2.4f), 1.5f, 0.02f, 4)
        .Build("way arrow");

    /// <param name="camera">The camera of the match.</param>
    /// <param name="stages">The stages of the level.</param>
    public static void Place(CameraControl camera, AssingObjetiveArea stages)
    {
        var arrow = new SceneObject("WayArrow", active: false) { Position = new Vector3(0, Height, 0) };
        var look = new SceneObject("Look", arrow);
        look.Add(new MeshRenderer { Mesh = Look, Material = Shining, CastsShadow = false });
        look.Add<BeforeScenery>();
        arrow.Add(new ArrowGo
        {
            m_CameraControl = camera,
            m_AudioSource = arrow.Add(new AudioSource
            {
                Clip = MomentSounds.Onwards,
                Group = GameMixer.InGameSounds,
                IsPositional = false,
            }),
        });
        stages.Object.Add(new Guide { Arrow = arrow, Stages = stages });
    }

    /// <summary>
    /// Shows the arrow for a moment when a new stage opens, and when the player drives away from all objectives.
    /// </summary>
    private sealed class Guide : Component
    {
        private const float Seconds = 5;

        // A player who is this close to a stage, in metres, sees it without an arrow.
        private const float Near = 12;

        // The player is astray when every objective is farther away than the first distance, and the player has driven away from
        // the nearest one by the second. Both are in metres.
        private const float Far = 30;
        private const float Astray = 14;

        // The message disappears when the player has come this many metres closer again.
        private const float Returning = 5;

        // The objective that the player was last close to, the smallest distance to it, and the player's place at that moment.
        private MissionMark? mark;
        private float nearest;
        private Vector3 from;

        // The distance to the nearest objective one frame ago.
        private float before;

        private ObjetiveArea? last;
        private float left;

        // The message that is shown with the arrow, and the distance to the nearest objective when it appeared.
        private string? told;
        private float toldAt;

        public SceneObject Arrow { get; set; } = null!;

        public AssingObjetiveArea Stages { get; set; } = null!;

        /// <summary>The player's tank, or null while it is destroyed.</summary>
        private static SceneObject? Player =>
            GameManager.s_Tanks.Find(static tank => tank is { isHumanPlayer: true, IsAlive: true })?.m_Instance;

        protected override void OnFrame()
        {
            if (CameraControl.ShowsOpening)
                return;
            left -= Clock.FrameTime;
            if (left <= 0 || (told is not null && (Player is null || before < toldAt - Returning)))
                Hide();
            var open = Stages.objetiveAreas.Find(static stage => stage.Object.Active);
            if (open != last)
            {
                last = open;
                mark = null;
                Hide();
                if (open is not null && !(Player is { } own && Vector3.Distance(own.Position, open.Position) < Near))
                    Show();
            }
            else if (open is not null && IsAstray())
            {
                told = Strings.GetValue("Campaign.Astray");
                toldAt = before;
                WindowsManager.TellNews(told, Seconds);
                Show();
            }
        }

        private void Show()
        {
            left = Seconds;
            Arrow.Active = true;
        }

        private void Hide()
        {
            Arrow.Active = false;
            if (told is not null)
                WindowsManager.TakeBack(told);
            told = null;
        }

        /// <summary>
        /// Tells whether the player has just driven away from the level's objectives. After true, the measuring begins anew.
        /// </summary>
        private bool IsAstray()
        {
            if (Player is not { Position: var at } player)
            {
                mark = null;
                return false;
            }
            var next = MissionMark.s_List.MinBy(one => one.DistanceTo(at));
            var away = next is null ? 0 : next.DistanceTo(at);
            // A player who drove around an obstacle may already be on the way back.
            var isLeaving = away > before;
            before = away;
            // The measuring begins anew when the objective is gone, and whenever the player comes closer to one.
            if (mark is null || !MissionMark.s_List.Contains(mark) || away < nearest)
            {
                mark = next;
                nearest = away;
                from = at;
            }
            if (!isLeaving || away < Far || away < nearest + Astray || Vector3.Distance(from, at) < Astray)
                return false;
            // The player may be on the way to another objective.
            if (MissionMark.s_List.Exists(one => one.DistanceTo(at) < one.DistanceTo(from)))
                return false;
            // A player who is close to enemies is busy fighting.
            if (Ambush.PerilAt(at, one => GameManager.AreEnemies(one, player)) > 0)
                return false;
            nearest = away;
            from = at;
            return true;
        }
    }
}
