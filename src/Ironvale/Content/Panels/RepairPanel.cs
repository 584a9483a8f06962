/*
 * Fills the existing repair panel with the vehicle's wear, the remaining time and four buttons:
 * pay, watch a video, change the vehicle or go back. Three of them call UIRepair, which is created
 * after them because it holds references to them, while the way back goes straight to the
 * WindowsManager.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels;

/// <summary>The dialog for a vehicle that is too worn to be used. The behaviour is in <see cref="UIRepair"/>.</summary>
internal static class RepairPanel
{
    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_ReapirPanel!;
        panel.AddDim();
        var card = panel.AddDialog("Card", 520);
        card.Rect.AddLabel("Title", Phrase.Of("RepairPanel.title"), Theme.Title, Align.Centre);
        var wear = card.Rect.AddWear("Durability");
        var time = card.Rect.AddLabel("Time", "", Theme.Body with { Size = 18 }, Align.Centre);
        var ways = card.Rect.AddColumn("Ways", Theme.Margin).Rect;
        var coins = ways.AddPriceButton("Coins");
        var video = ways.AddMenuButton("Video", " ", Theme.SteelButton, Icons.Play);
        var change = ways.AddMenuButton("Change", Phrase.Of("RepairPanel.bb_change"), Theme.SteelButton);
        // The price button is left out, because AddPriceButton builds it and its size isn't set
        // here.
        foreach (var button in (Button[])[video, change])
            button.Rect.AtLeast(0, 52);
        var back = ways.AddMenuButton("Back", " ", Theme.SteelButton);
        back.Rect.AtLeast(0, 48);
        back.Clicked.Add(windows.PressBackButton);
        // The group is on the column that holds the four buttons, so UIStrayPresses deals with all
        // of them through one object, the way back included.
        panel.Object.Add(new UIStrayPresses { m_Buttons = ways.Object.Add<UiGroup>() });
        var repair = panel.Object.Add(new UIRepair
        {
            m_sl_Durability = wear,
            m_lb_Time = time,
            m_bb_Coins = coins,
            m_bb_Video = video,
            m_bb_ChangeVehicle = change,
            m_bb_Back = back,
            m_FailBayVeichicleClip = GarageSounds.Refused,
        });
        coins.Clicked.Add(repair.ClickReairWithCoins);
        video.Clicked.Add(repair.ClickRepairWithVideo);
        change.Clicked.Add(repair.ClickChangeVehicle);
        panel.SuggestsAnswer(coins);
    }
}
