using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>A text at the place of an event. It appears, rises slowly and fades out.</summary>
public sealed class FloatingSign : Component
{
    private const float k_popSeconds = 0.18f;
    private const float k_fadeSeconds = 0.3f;
    private const float k_climb = 1.2f;
    private const float k_swollen = 1.4f;

    // The seconds after which a new sign has its place and size on the screen.
    private const double k_layout = 0.05;

    private readonly ScreenPlace m_place = new(OverBattle.Points);
    private double m_shownAt;

    public Label m_Text { get; set; } = null!;

    /// <summary>The text below the first one; null for a sign with a single text.</summary>
    public Label? m_Note { get; set; }

    public UiGroup m_Group { get; set; } = null!;

    /// <summary>The seconds between the appearance and the fading.</summary>
    public float m_Seconds { get; set; } = 0.9f;

    /// <summary>The area that the sign covers at its full size, even while it is still growing.</summary>
    private Rect Area
    {
        get
        {
            var content = m_Group.Object;
            var now = content.Require<UiRect>().ScreenArea;
            var size = new Vector2(now.Width, now.Height) / content.LocalScale.X;
            return new Rect(now.Centre.X - size.X / 2, now.Centre.Y - size.Y / 2, size.X, size.Y);
        }
    }

    /// <summary>Shows an instance of the template at a position in the world, and returns it.</summary>
    public static FloatingSign Show(Template template, Vector3 at, Phrase text, string note = "")
    {
        var anchor = new SceneObject("Moment") { Position = at };
        var sign = template.Place(at, parent: anchor).Require<FloatingSign>();
        sign.m_Text.Phrase = text;
        if (sign.m_Note is not null)
            sign.Write(note);
        sign.m_Group.Object.LocalScale = new Vector3(0.3f);
        sign.Play(anchor);
        return sign;
    }

    /// <summary>
    /// Changes the text of a sign that is still shown, and shows it as long as a new one. The text swells for a moment, so that the
    /// player notices the change.
    /// </summary>
    public void Renew(Vector3 at, Phrase text)
    {
        Tween.StopAll(this);
        m_Text.Phrase = text;
        m_Group.Alpha = 1;
        m_Group.Object.LocalScale = new Vector3(k_swollen);
        var anchor = Object.Parent!;
        anchor.Position = at;
        Play(anchor);
    }

    /// <summary>Moves the sign up by one line, to make room for another one below it.</summary>
    public void MoveUp()
    {
        if (Camera.Main is { } camera)
            Object.Require<FacesCamera>().Rise +=
                m_Text.Rect.Height * 2 * camera.HalfHeight / Object.Require<Canvas>().ReferenceSize.Y;
    }

    protected override void OnEnabled() => m_shownAt = Clock.GameTime;

    protected override void OnDisabled() => m_place.Leave();

    /// <summary>Sets the second text, and makes the sign wider if the text needs it.</summary>
    private void Write(string note)
    {
        m_Note!.Text = note;
        var width = m_Note.Measure().X;
        foreach (var rect in (ReadOnlySpan<UiRect>)[m_Note.Rect, m_Group.Object.Require<UiRect>()])
            rect.Size = rect.Size with { X = MathF.Max(rect.Size.X, width) };
    }

    /// <summary>
    /// Keeps a sign completely on the screen, where nothing more important is, if a part of it would be on the screen anyway. Only
    /// one with two texts, such as the points for a kill, takes that place from others: a number that appears at each hit would
    /// let the names below it flicker. While the results of a match are shown, all signs are hidden.
    /// </summary>
    protected override void OnFrame()
    {
        if (HUDPanel.ShowsResults)
            m_Group.Alpha = 0;
        if (Camera.Main is not { } camera || Object.Parent is not { } anchor)
            return;
        var screen = new Rect(0, 0, Window.Width, Window.Height);
        var place = Object.Require<FacesCamera>();
        place.Area = null;
        var middle = camera.WorldToScreen(anchor.Position + camera.Object.Up * place.Rise);
        var size = new Vector2(Area.Width, Area.Height);
        var wanted = new Vector2(middle.X, middle.Y) - size / 2;
        if (!screen.Overlaps(new Rect(wanted.X, wanted.Y, size.X, size.Y)))
            return;
        var highest = new Vector2(screen.Width, screen.Height) - size;
        var corner = Vector2.Clamp(wanted, default, highest);
        var area = new Rect(corner.X, corner.Y, size.X, size.Y);
        area = m_place.FindFree(area);
        place.Area = new Rect(area.Centre.X, area.Centre.Y, 0, 0);
        if (m_Note is not null && Clock.HasPassed(m_shownAt, k_layout))
            m_place.Take(area);
    }

    private void Play(SceneObject anchor)
    {
        var content = m_Group.Object;
        Tween.Of(this)
            .Scale(content, 1.15f, k_popSeconds * 0.7f)
            .Scale(content, 1, k_popSeconds * 0.3f)
            .Wait(m_Seconds)
            .To(() => m_Group.Alpha, alpha => m_Group.Alpha = alpha, 0, k_fadeSeconds)
            .Call(() => anchor.Destroy())
            .Play();
        Tween.Of(this)
            .Move(anchor, anchor.Position + Vector3.UnitY * k_climb, k_popSeconds + m_Seconds + k_fadeSeconds)
            .Play();
    }
}
