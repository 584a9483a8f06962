using Ironvale.Combat.Control;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.UI.Framework;

namespace Ironvale.Content.Effects;

/// <summary>A large arrow in the middle of the picture, which shows the way when another stage of a level begins.</summary>
internal static class WayArrow
{
    private const float Height = 9;

    private static readonly Material Shining = new("way arrow") { Emission = 0.75f };

    private static readonly Mesh Look = new MeshBuilder().Vary(0)
        .Plain(0xFFC23C).Cylinder(new Vector3(0, 0, -2.2f), new Vector3(0, 0, 0.3f), 0.5f, 0.5f, 4)
        .Cylinder(new Vector3(0, 0, 0.3f), new Vector3(0, 0, 2.4f), 1.5f, 0.02f, 4)
        .Build("way arrow");

    /// <param name="camera">Of the match.</param>
    /// <param name="stages">Of the level.</param>
    public static void Place(CameraControl camera, AssingObjetiveArea stages)
    {
        var arrow = new SceneObject("WayArrow", active: false) { Position = new Vector3(0, Height, 0) };
        arrow.Add(new MeshRenderer { Mesh = Look, Material = Shining, CastsShadow = false });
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

    /// <summary>Shows the arrow for a moment whenever another stage is open, and to whoever drives off into nowhere.</summary>
    private sealed class Guide : Component
    {
        private const float Seconds = 5;

        // Metres beyond which nothing of the level is near, and those that are driven away from it by mistake.
        private const float Far = 30;
        private const float Astray = 14;

        // Metres on the way back after which nobody needs to be told any more.
        private const float Returning = 5;

        // The last thing that the player was near to, how near, and where he was then.
        private MissionMark? mark;
        private float nearest;
        private Vector3 from;

        // How near the next thing was a frame ago.
        private float before;

        private ObjetiveArea? last;
        private float left;

        // The message that speaks of the arrow, and how near the next thing was then.
        private string? told;
        private float toldAt;

        public SceneObject Arrow { get; set; } = null!;

        public AssingObjetiveArea Stages { get; set; } = null!;

        /// <summary>Null while he is destroyed.</summary>
        private static SceneObject? Player =>
            GameManager.s_Tanks.Find(static tank => tank is { isHumanPlayer: true, IsAlive: true })?.m_Instance;

        protected override void OnFrame()
        {
            left -= Clock.FrameTime;
            if (left <= 0 || (told is not null && (Player is null || before < toldAt - Returning)))
                Hide();
            var open = Stages.objetiveAreas.Find(static stage => stage.Object.Active);
            if (open != last)
            {
                last = open;
                mark = null;
                Hide();
                if (open is not null)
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

        /// <summary>Whether the player has driven away from what the level is about. It is told once for each such way.</summary>
        private bool IsAstray()
        {
            if (Player is not { Position: var at } player)
            {
                mark = null;
                return false;
            }
            var next = MissionMark.s_List.MinBy(one => Vector3.Distance(one.Position, at));
            var away = next is null ? 0 : Vector3.Distance(next.Position, at);
            // Whoever has gone around a house may be on his way already.
            var isLeaving = away > before;
            before = away;
            // What falls, and whoever flees, leads nobody astray.
            if (mark is null || !MissionMark.s_List.Contains(mark) || away < nearest)
            {
                mark = next;
                nearest = away;
                from = at;
            }
            if (!isLeaving || away < Far || away < nearest + Astray || Vector3.Distance(from, at) < Astray)
                return false;
            // On the way to something else that the level is about.
            if (MissionMark.s_List.Exists(one => Vector3.Distance(one.Position, at) < Vector3.Distance(one.Position, from)))
                return false;
            // Where he has somebody to fight there is a fight.
            if (Ambush.PerilAt(at, one => GameManager.AreEnemies(one, player)) > 0)
                return false;
            nearest = away;
            from = at;
            return true;
        }
    }
}
