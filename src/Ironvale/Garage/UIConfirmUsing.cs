/*
 * Shows a question whose title, message and picture are set from outside through properties; both
 * answers go back one window, but only yesConfirm runs confirmAction.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Garage;

/// <summary>Asks the player whether to use up an item.</summary>
public sealed class UIConfirmUsing : Component
{
    public Label m_txt_msg { get; set; } = null!;

    public Label m_txt_Title { get; set; } = null!;

    public Image m_TextireConfirm { get; set; } = null!;

    /// <summary>Called when the player agrees.</summary>
    public Action? confirmAction { get; set; }

    /// <summary>
    /// The label itself holds the text, with no copy here, so m_txt_Title must be assigned before
    /// this is read or set.
    /// </summary>
    public string title { get => m_txt_Title.Text; set => m_txt_Title.Text = value; }

    public string msg { get => m_txt_msg.Text; set => m_txt_msg.Text = value; }

    public Texture? textureConfirm { get => m_TextireConfirm.Texture; set => m_TextireConfirm.Texture = value; }

    public void yesConfirm()
    {
        // Runs while this window is still open, since going back waits until the callback returns.
        // Without a callback, agreeing just closes the question.
        confirmAction?.Invoke();
        WindowsManager.Instance!.GoBackWindow();
    }

    public void noConfirm() => WindowsManager.Instance!.GoBackWindow();

    protected override void OnEnabled() => AnalyticsManager.ScreenVisit("Confirm Consumable");
}
