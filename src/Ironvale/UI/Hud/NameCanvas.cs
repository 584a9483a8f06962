using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// A player's name above the tank. It is hidden where something more important lies, such as the score, the mark of a mission or
/// the name of a nearer tank. A name that covers the tank of another player or bot fades. After the player's destruction, only
/// the killer's name is shown (<see cref="KillerPlate"/>).
/// </summary>
public sealed class NameCanvas : Component
{
    private const float k_faint = 0.35f;
    private const float k_fadeSeconds = 0.2f;

    private readonly ScreenPlace m_place = new(OverBattle.Name);

    // The size of the name in canvas units.
    private Vector2 m_size;
    private UiGroup m_group = null!;

    public Label m_NameText { get; set; } = null!;

    private Rect Area
    {
        get
        {
            var room = m_NameText.Rect.ScreenArea;
            var size = m_size * room.Height / m_NameText.Rect.Height;
            return new Rect(room.Centre.X - size.X / 2, room.Centre.Y - size.Y / 2, size.X, size.Y);
        }
    }

    /// <summary>Shows a name. Formatting tags in it have no effect, because players choose their names themselves.</summary>
    public void Show(string name, Color colour)
    {
        m_NameText.Tags = false;
        m_NameText.Text = name;
        m_NameText.Color = colour.ForText();
        m_size = m_NameText.Measure();
    }

    protected override void OnCreated() => m_group = Object.Require<UiGroup>();

    protected override void OnDisabled() => m_place.Leave();

    // The canvas was placed above its tank before this method is called.
    protected override void OnLateFrame()
    {
        if (Camera.Main is null || !GameLoop.IsWatched)
            return;
        m_place.Away = GameManager.OwnTank is { } own ? Vector3.Distance(Position, own.m_Instance.Position) : 0;
        var area = Area;
        var isShown = CameraControl.s_Story.Count == 0 && m_place.IsFree(area);
        if (isShown)
            m_place.Take(area);
        else
            m_place.Leave();
        var alpha = !isShown ? 0 : SeenUnits.IsHullIn(area, except: Object.Parent) ? k_faint : 1;
        m_group.Alpha = Numbers.MoveTowards(m_group.Alpha, alpha, Clock.FrameTime / k_fadeSeconds);
    }
}
