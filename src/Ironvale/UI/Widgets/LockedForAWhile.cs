using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>
/// Locks a button, so that it isn't pressed by accident. The button then fills with its colour from the left, which tells the
/// player that it can soon be used. The code that has locked the button unlocks it when the time is over.
/// </summary>
public sealed class LockedForAWhile : Component
{
    /// <summary>How much darker the part is that isn't filled yet, from 0 to 1.</summary>
    private const float k_shade = 0.22f;

    private double m_since;
    private float m_seconds;

    public Button m_Button { get; set; } = null!;

    /// <summary>The part of the button that is filled. It cuts off the rest of <see cref="m_Colour"/>.</summary>
    public UiRect m_Filled { get; set; } = null!;

    /// <summary>The coloured background, which is as large as the button.</summary>
    public UiRect m_Colour { get; set; } = null!;

    /// <summary>Adds the component to a button, and makes the button's own background darker than its colour.</summary>
    public static LockedForAWhile AddTo(Button button)
    {
        var ground = button.Object.Require<Panel>();
        var filled = button.Rect.Add("Filled");
        filled.Object.Add<LayoutItem>().IsIgnored = true;
        filled.Object.SiblingIndex = 0;
        filled.Clips = true;
        var colour = filled.AddPanel("Colour", ground.Style with { Shadow = Color.Clear });
        colour.TakesPointer = false;
        button.TargetGraphic = colour;
        ground.Style = ground.Style with
        {
            Top = Color.Lerp(ground.Style.Top, Color.Black, k_shade),
            Bottom = Color.Lerp(ground.Style.Bottom, Color.Black, k_shade),
        };
        return button.Object.Add(new LockedForAWhile { m_Button = button, m_Filled = filled, m_Colour = colour.Rect });
    }

    public void Lock(float seconds)
    {
        m_since = Clock.GameTime;
        m_seconds = seconds;
        m_Button.StaysBright = true;
        m_Button.Interactable = false;
    }

    protected override void OnLateFrame()
    {
        var share = m_seconds <= 0 ? 1 : Math.Clamp((float)(Clock.GameTime - m_since) / m_seconds, 0, 1);
        m_Filled.Fill(default).AnchorMax = new Vector2(share, 1);
        m_Colour.AnchorMin = Vector2.Zero;
        m_Colour.AnchorMax = Vector2.UnitY;
        m_Colour.OffsetMin = Vector2.Zero;
        m_Colour.OffsetMax = new Vector2(m_Button.Rect.Width, 0);
    }
}
