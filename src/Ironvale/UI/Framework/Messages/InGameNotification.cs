using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Widgets;

namespace Ironvale.UI.Framework;

/// <summary>A row with an icon and one or two texts, used for short messages, the leaderboard and news.</summary>
public sealed class InGameNotification : Component
{
    private Label? m_text;

    /// <summary>The first text; by default the label on the row's own object.</summary>
    public Label m_NotificationText { get => m_text ??= Object.Require<Label>(); set => m_text = value; }

    public Label? m_NotificationText2 { get; set; }

    public bbIcon? m_Notification { get; set; }

    /// <summary>The object that the row represents.</summary>
    public object? refData { get; set; }

    public void SetNotificationText(string message, string? message2 = null)
    {
        m_NotificationText.Text = message;
        if (message2 is not null && m_NotificationText2 is not null)
            m_NotificationText2.Text = message2;
    }

    public void SetNotificationText(string message, Color color)
    {
        m_NotificationText.Color = color;
        m_NotificationText.Text = message;
    }

    public string GetNotificationText() => m_NotificationText.Text;

    /// <summary>Sets the icon; null hides it.</summary>
    public void SetNotificationIcon(Texture? texture, float width, float height)
    {
        if (m_Notification is not { } icon)
            return;
        icon.texture = texture;
        icon.rawImage.Rect.AtLeast(width, height);
    }
}
