using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Hud;

/// <summary>
/// Lets the keys of the <see cref="UISpawnPanel"/> count from the moment when the player's tank is destroyed. The panel opens a
/// little later, and then does what the player asked for meanwhile.
/// </summary>
public sealed class EarlyKeys : Component
{
    private Button? m_wish;

    public UISpawnPanel m_Panel { get; set; } = null!;

    protected override void OnFrame()
    {
        if (m_Panel.Object.ActiveInTree)
        {
            m_wish?.Submit();
            m_wish = null;
        }
        else if (GameManager.OwnTank is not { IsAlive: false })
        {
            m_wish = null;
        }
        else if (WindowsManager.Instance is { } windows && windows.currentPanel == windows.m_HUDPanel && !windows.AnyModalActive())
        {
            foreach (var button in (ReadOnlySpan<Button>)[m_Panel.m_ButtonRepair, m_Panel.m_ButtonChange])
            {
                if (Keyboard.WasPressed(button.Object.Require<KvExButton>().key))
                    m_wish = button;
            }
        }
    }
}
