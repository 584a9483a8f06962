using Ironvale.Engine.UI;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>A strip at the top of the screen that advertises one of the garage's vehicles.</summary>
internal static class BannerPanel
{
    private const int Order = 110;

    /// <param name="share">The share of the screen's height that the strip takes.</param>
    public static SceneObject Place(float share)
    {
        var canvas = Ui.MakeCanvas("Banner", Order);
        canvas.Object.Require<Canvas>().UsesFreeTop = true;
        canvas.Object.SurviveSceneLoads();
        var strip = canvas.AddPanel("Strip", Theme.Backdrop);
        strip.TakesPointer = false;
        strip.Rect.AnchorMin = new Vector2(0, 1 - share);
        var vehicle = TankLibrary.GetTankDataForIndex(RandomSource.Shared.Whole(0, TankLibrary.GetNumberOfDefinitions()));
        var row = strip.Rect.AddRow("Row");
        row.Align = Align.Centre;
        var picture = row.Rect.AddImage("Vehicle", vehicle.previewTexture);
        picture.KeepsAspect = true;
        picture.TakesPointer = false;
        picture.Rect.AtLeast(64, 0);
        row.Rect.AddLabel("Name", Phrase.Of(vehicle.name), Theme.Heading with { Colour = Theme.Accent });
        row.Rect.AddLabel("Text", Phrase.Of(vehicle.description), Theme.Body);
        return canvas.Object;
    }
}
