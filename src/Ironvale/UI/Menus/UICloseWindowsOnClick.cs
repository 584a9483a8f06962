using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>Closes a dialog when the player clicks outside it.</summary>
public sealed class UICloseWindowsOnClick : Component, IUiListener
{
    /// <summary>The area of the dialog, where clicks don't close it.</summary>
    public UiRect? m_IgnoreArea { get; set; }

    public void Hear(UiEvent happened)
    {
        if (happened.Kind == UiEventKind.Click && m_IgnoreArea is not null
            && !m_IgnoreArea.ScreenArea.Contains(happened.PressPosition))
            WindowsManager.Instance!.GoBackWindow(playSound: true);
    }
}
