using Ironvale.Combat.Control;
using Ironvale.Combat.Items;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The battle's display with most of its parts at the same time.</summary>
public sealed class BattleDisplay : BattleWithBots
{
    public override string About => "everything that a match's display can show";

    protected override void Continue()
    {
        // The camera is near, so that the display also shows its pointers to tanks beyond the edge of the picture.
        var view = Scenes.FindFirst<CameraControl>()!;
        view.Enabled = false;
        view.mainCamera!.HalfHeight = 15;
        var hud = HUDPanel.Instance!;
        hud.UpdateMines(0, ArtefactLibrary.Instance!.GetDataForId(ArtefactType.TankMine), 12);
        hud.m_im_Lives.Object.Active = hud.m_tx_Lives.Object.Active = true;
        hud.m_tx_Lives.Text = "3";
        hud.m_FPS.Active = hud.m_RTT.Active = true;
        HUDPanel.ShowMessager(Strings.GetValue("Geral.InativePlayes", 12f));
        WindowsManager.Toast(Strings.GetValue("Geral.PlayerKillerKilled", "Otto", "Valentina"), 4);
        WindowsManager.Toast(Strings.DecresseLevelMsg, 4);
    }
}
