using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>
/// An advertisement for one of the garage's vehicles, which covers everything else. The behaviour is in <see cref="UIPlacard"/>.
/// </summary>
internal static class PlacardPanel
{
    private const int Order = 100;

    /// <param name="seconds">How long the whole advertisement takes. The player can close it at any time.</param>
    /// <param name="ended">Called at the end, with whether the player has watched the whole advertisement.</param>
    public static void Open(int seconds, Action<bool> ended)
    {
        var canvas = Ui.MakeCanvas("Placard", Order);
        canvas.AddPanel("Ground", Theme.Backdrop);
        canvas.Add("Light").At(Align.Centre, 0, 40, 10, 10).AddTurningLight(1100);
        var vehicle = TankLibrary.GetTankDataForIndex(
            RandomSource.Shared.Whole(0, TankLibrary.GetNumberOfDefinitions()));
        var picture = canvas.AddImage("Vehicle", vehicle.previewTexture);
        picture.KeepsAspect = true;
        picture.Rect.At(Align.Centre, 0, 60, 460, 400);
        canvas.AddLabel("Name", Phrase.Of(vehicle.name), Theme.Display, Align.Centre).Rect.At(Align.Bottom, 0, 150, 800, 56);
        var text = canvas.AddLabel(
            "Text", Phrase.Of(vehicle.description), Theme.Body with { Size = 18, Colour = Theme.Text }, Align.Top);
        text.Wrap = true;
        text.Rect.At(Align.Bottom, 0, 84, 620, 60);
        var close = canvas.AddMenuButton("ClosePlacard", " ", Theme.SteelButton, Icons.Close);
        close.Rect.At(Align.TopRight, 40, 32, 170, 52);
        var placard = new UIPlacard { m_Close = close, m_Seconds = seconds, Ended = ended };
        close.Clicked.Add(placard.Close);
        canvas.Object.Add(placard);
    }
}
