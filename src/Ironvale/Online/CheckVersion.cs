using Ironvale.Online.Regions;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>
/// Compares the game's version with the one that the master server expects. A player with an older one is asked to update: once
/// when a menu for online games is opened, and at each attempt to play online, which then doesn't begin.
/// </summary>
public sealed class CheckVersion : Component
{
    private bool m_fired;

    /// <summary>Whether the master server expects a newer version.</summary>
    public static bool IsTooOld(RegionsServerInfoPacket? master) =>
        master is not null && master.version > KvSystemInfo.getApplicationVersion();

    /// <summary>Asks the player to update if the version is too old. Returns whether it is.</summary>
    public static bool AsksForUpdate(RegionsServerInfoPacket? master)
    {
        if (!IsTooOld(master))
            return false;
        Ask(Strings.MsgUpdateAppMultiPlayer);
        return true;
    }

    protected override void OnFirstFrame() =>
        TimeEventManager.addListener(GameConsts.k_EVENT_NEW_VERSION_REQUIRED, AskOnce);

    private static void Ask(string question) => WindowsManager.Instance?.ShowGenericQuestion(
        question, Strings.GetValue("UINewVersion.bbUpdate"), KvSystemInfo.RateApp, Strings.Cancel, null);

    private void AskOnce(object? nothing)
    {
        if (m_fired)
            return;
        m_fired = true;
        Ask($"{Strings.GetValue("UINewVersion.Title")}\n\n{Strings.GetValue("UINewVersion.Text")}");
    }
}
