using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels;

/// <summary>
/// The strip at the bottom of the screen while the player's destroyed tank waits for its return. <see cref="UISpawnPanel"/> is
/// its behaviour.
/// </summary>
internal static class RespawnPanel
{
    private const float Width = 748;
    private const float Height = 104;
    private const int Slots = 6;
    private const float SlotSide = 46;

    // The width that the strip has for equipment. If a vehicle's equipment needs more, the whole strip becomes wider.
    private const float WidthOfSlots = 176;

    private static readonly TextLook Seconds = new(FontFace.Bold, 64, Theme.Accent);

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_RespawnPanel!;
        // The panel takes no focus, so that a player who is still firing doesn't buy something by accident.
        panel.Object.Add<UiGroup>().TakesFocus = false;
        var place = panel.Add("Place").At(Align.Bottom, 0, 24, Width, Height);
        var card = place.AddPanel("Card", Theme.Card);
        card.Object.Add(new Entrance { From = new Vector2(0, -60) });
        var picture = card.Rect.AddImage("Vehicle");
        picture.TakesPointer = false;
        picture.Rect.At(Align.BottomLeft, -4, 4, 172, 118);
        var wear = card.Rect.AddWear("Wear");
        wear.Object.Require<UiRect>().At(Align.BottomLeft, 24, 12, 116, 6);
        var vehicle = card.Object.Add(
            new UITankSelection { m_RawImage = picture, m_DurabilityBar = wear.Object, m_DurabilitySlider = wear });
        var seconds = card.Rect.AddLabel("Seconds", "", Seconds, Align.Centre);
        seconds.Rect.At(Align.Left, 168, 8, 72, 70);
        var slots = card.Rect.AddRow("Slots", Theme.SmallGap);
        slots.FitsWidth = true;
        slots.Rect.At(Align.Left, 244, 8, WidthOfSlots, 52);
        slots.Rect.SizeChanged.Add(() => place.Width = Width + MathF.Max(0, slots.Rect.Width - WidthOfSlots));
        var respawn = new UISpawnPanel
        {
            m_Panel = place.Object,
            m_PrefabTankPreview = PreviewRigs.Bare,
            m_UISelectedVehicle = vehicle,
            m_Seconds = seconds,
            m_SliderCountDown = card.Rect.AddBar("Time"),
            m_Slots = [.. Enumerable.Range(0, Slots).Select(_ => slots.Rect.AddSlot(SlotSide))],
            m_RepairVeichicleClip = GarageSounds.Fitted,
        };
        respawn.m_SliderCountDown.Object.Require<UiRect>().Fill(new Edges(180, Height - 20, 24, 12));
        var buttons = card.Rect.Add("Buttons");
        panel.Object.Add(new UIStrayPresses { m_Buttons = buttons.Object.Add<UiGroup>(), m_OpensByItself = true });
        // By default, tanks don't use the keys of these buttons, so that they always count.
        respawn.m_ButtonRepair = AddButton(buttons, "Repair", " ", Icons.Wrench, PadControl.Action3, Key.R, 148, 162);
        respawn.m_ButtonRepair.Clicked.Add(respawn.onClickRepair);
        respawn.m_ButtonChange = AddButton(
            buttons, "Change", Phrase.Of("SpawnPanel.bb_change"), "", PadControl.LeftStickButton, Key.V, 16, 124);
        respawn.m_ButtonChange.Clicked.Add(respawn.onClickChangeVehicle);
        panel.Object.Add(respawn);
        windows.m_HUDPanel!.Object.Add(new EarlyKeys { m_Panel = respawn });
        place.Object.Add<TakesPlace>();
    }

    private static Button AddButton(
        UiRect card, string name, Phrase text, string icon, PadControl shortcut, Key key, float right, float width)
    {
        var button = card.AddMenuButton(name, text, Theme.SteelButton, icon, shortcut, key);
        button.Rect.At(Align.Right, right, 10, width, 52);
        button.Caption().Size = 15;
        return button;
    }
}
