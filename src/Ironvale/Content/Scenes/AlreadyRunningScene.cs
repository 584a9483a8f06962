using Ironvale.Combat.Control;
using Ironvale.Content.Panels;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;

namespace Ironvale.Content.Scenes;

/// <summary>
/// The message that is shown instead of the game when another copy of the game already uses the same data folder. Each copy would
/// overwrite the progress of the other.
/// </summary>
public sealed class AlreadyRunningScene : Scene
{
    public const string Reason = "another game uses the same data folder";

    protected override IEnumerable<float> Build()
    {
        if (Texts.OfDevice is { } language)
            Texts.Choose(language);
        Strings.Init();
        new SceneObject("Camera").Add(new Camera { Background = Color.FromRgb(0x131824) });
        new SceneObject("Keys").Add<InputModuleActionAdapter>();
        var card = Ui.MakeCanvas().AddDialog("Card", 560);
        var title = card.Rect.AddLabel("Title", Phrase.Of("AlreadyRunning.Title"), Theme.Title, Align.Centre);
        var text = card.Rect.AddLabel(
            "Text", Phrase.Of("AlreadyRunning.Text"), Theme.Body with { Size = 18, Colour = Theme.Text }, Align.Centre);
        title.Wrap = true;
        text.Wrap = true;
        var close = card.Rect.AddButtonRow().Rect.AddMenuButton("Close", Phrase.Of("Gegal.Close"), Theme.AccentButton);
        close.Rect.AtLeast(140, 48);
        close.Clicked.Add(close.Object.Add<Closing>().Close);
        yield return 1;
    }

    private sealed class Closing : Component
    {
        public void Close() => GameLoop.Quit(Reason, code: 1);

        protected override void OnFirstFrame() => Focus.Set(Object);
    }
}
