using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>Lets the button on its object open a panel.</summary>
public sealed class UIGoToPanel : Component
{
    public UiRect? m_ShowPanel { get; set; }

    public bool m_HideCurrentPanel { get; set; } = true;

    /// <summary>Whether going back leads to the present panel again.</summary>
    public bool m_SaveHistory { get; set; } = true;

    protected override void OnFirstFrame()
    {
        if (m_ShowPanel is not null)
            Object.Require<Button>().Clicked.Add(action);
    }

    /// <summary>Opens the panel.</summary>
    public void action()
    {
        m_ShowPanel!.Object.Get<UISelectOnInput>()?.ForgetLastSelected();
        WindowsManager.Instance!.ChangeTo(m_ShowPanel, m_SaveHistory, m_HideCurrentPanel);
    }
}
