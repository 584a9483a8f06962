using Ironvale.Combat.Control;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// After a level was won, a small crowd celebrates around the player's tank. The camera comes near and leaves room for the stars
/// above the tank and for the card beside it. Nothing of this belongs to the match, so other players don't see it.
/// </summary>
public sealed class VictoryParty : Component
{
    private const float k_fromHeight = 1.5f;
    private const float k_headHeight = 2;

    /// <summary>Half the height of the view in metres. It is smaller than in a fight.</summary>
    private const float k_view = 8.5f;

    /// <summary>The tank's distance from the middle of the picture, to the left and down, in metres.</summary>
    private static readonly Vector2 s_offset = new(5.3f, 2.6f);

    private readonly List<SceneObject> m_all = [];

    /// <summary>The templates of the guests.</summary>
    public Template[] m_Guests { get; set; } = [];

    /// <summary>
    /// The guests' places around the tank, as seen on the screen: to the right and towards the viewer, in metres.
    /// </summary>
    public Vector2[] m_Places { get; set; } = [];

    public void Begin()
    {
        if (GameManager.Instance?.m_CameraControl is not { } rig || GameManager.OwnTank is not { IsAlive: true } own)
            return;
        var tank = own.m_Instance;
        var right = rig.Object.Right;
        var up = rig.Object.Up;
        var ahead = Vector3.Normalize(up with { Y = 0 });
        // The camera looks at a point at its own height. A tank on a hill appears higher in the picture.
        var hill = (tank.Position.Y - rig.Position.Y) * up.Y;
        var middle = (tank.Position + right * s_offset.X + ahead * ((s_offset.Y + hill) / Vector3.Dot(ahead, up)))
            with { Y = rig.Position.Y };
        CameraControl.s_Story.Clear();
        m_all.Add(new SceneObject("Middle of the view") { Position = middle });
        CameraControl.s_Story.Add(m_all[0]);
        rig.StillSize = k_view;
        ShowSigns(tank, areShown: false);
        for (var i = 0; i < Math.Min(m_Guests.Length, m_Places.Length); i++)
            Invite(m_Guests[i], tank.Position, right * m_Places[i].X - ahead * m_Places[i].Y, -ahead);
    }

    public void End()
    {
        if (m_all.Count == 0)
            return;
        CameraControl.s_Story.Clear();
        GameManager.Instance?.m_CameraControl?.StillSize = null;
        if (GameManager.OwnTank is { } own)
            ShowSigns(own.m_Instance, areShown: true);
        foreach (var one in m_all)
            one.Alive()?.Destroy();
        m_all.Clear();
    }

    protected override void OnDisabled() => End();

    /// <summary>Shows or hides the health bar and the ring around the tank.</summary>
    private static void ShowSigns(SceneObject tank, bool areShown)
    {
        tank.GetInTree<UIHealthBar>(includeInactive: true)?.Object.Active = areShown;
        tank.GetInTree<OwnTankMark>(includeInactive: true)?.Object.Active = areShown;
    }

    /// <summary>Places a guest who looks at the viewer and a little at the tank, if there is room on level ground.</summary>
    private void Invite(Template guest, Vector3 tank, Vector3 way, Vector3 toViewer)
    {
        var above = tank + way + Vector3.UnitY * k_fromHeight;
        if (Probe.IsBlocked(tank + Vector3.UnitY * k_headHeight, above, GameLayers.Scenery)
            || !Probe.Ray(above, -Vector3.UnitY, 2 * k_fromHeight, 1 << GameLayers.Ground, out var ground, triggers: false))
            return;
        var look = 2 * toViewer - Vector3.Normalize(way);
        var figure = guest.Place(ground.Point, Rotations.FromEuler(0, float.RadiansToDegrees(MathF.Atan2(look.X, look.Z)), 0));
        figure.Require<Animator>().Set(GameConstsAnime.c_Animation, GameConstsAnime.c_AnimeType_Idle_SexyDance);
        m_all.Add(figure);
    }
}
