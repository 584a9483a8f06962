using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>Asks the player once to update the game when the master server expects a newer version.</summary>
public sealed class CheckVersion : Component
{
    private bool m_fired;

    protected override void OnFirstFrame() => TimeEventManager.addListener(GameConsts.k_EVENT_NEW_VERSION_REQUIRED, Ask);

    private void Ask(object? nothing)
    {
        if (m_fired)
            return;
        m_fired = true;
        WindowsManager.Instance?.ShowGenericQuestion(
            $"{Strings.GetValue("UINewVersion.Title")}\n\n{Strings.GetValue("UINewVersion.Text")}",
            Strings.GetValue("UINewVersion.bbUpdate"), KvSystemInfo.RateApp, Strings.Cancel, null);
    }
}
