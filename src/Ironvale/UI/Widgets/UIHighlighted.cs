using Ironvale.Combat.Control;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Highlights an element when it gets the focus, for players who use a gamepad or remote.</summary>
public sealed class UIHighlighted : Component, IUiListener
{
    private Outline? m_outline;
    private Color m_OldColor;
    private bool m_applyColor;

    public Graphic m_ImageToHighlight { get; set; } = null!;

    /// <summary>The colour of the highlighted element, or of its outline. Components above 1 make an element brighter.</summary>
    public Color m_HighlightedColor { get; set; } = new(1.6f, 1.6f, 1.6f, 2.55f);

    /// <summary>Whether to draw an outline instead of changing the colour.</summary>
    public bool m_useOutLineToHighlighte { get; set; }

    public void ApplyHighLight()
    {
        if (m_applyColor)
            return;
        m_applyColor = true;
        if (m_useOutLineToHighlighte)
        {
            m_outline ??= m_ImageToHighlight.Object.Add(new Outline
            {
                Color = m_HighlightedColor,
                Distance = new Vector2(2, -2),
            });
            m_outline.Enabled = true;
            return;
        }
        m_OldColor = m_ImageToHighlight.Color;
        m_ImageToHighlight.Color = m_HighlightedColor;
    }

    public void RestoreColor()
    {
        if (!m_applyColor)
            return;
        m_applyColor = false;
        if (m_outline is not null)
            m_outline.Enabled = false;
        else
            m_ImageToHighlight.Color = m_OldColor;
    }

    /// <summary>Does the same as <see cref="RestoreColor"/>. A fixed name that nothing uses.</summary>
    public void removeHighlighted() => RestoreColor();

    public void Hear(UiEvent happened)
    {
        if (happened.Kind == UiEventKind.Select && MyInputManager.s_InputMod)
            ApplyHighLight();
        else if (happened.Kind == UiEventKind.Deselect)
            RestoreColor();
    }

    protected override void OnDisabled() => RestoreColor();
}
