/*
 * Draws a panel, a live picture and a text on one canvas and tells the colours found there, then
 * measures what a steady interface allocates. It uses the helpers of the rest of Stage, and its
 * points count y from the bottom, as NameAt expects.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.Graphics;

internal static partial class Stage
{
    private static void ShowInterface()
    {
        var canvas = Ui.MakeCanvas();
        // The same size as the window, so one unit of the canvas is one pixel.
        canvas.Object.Require<Canvas>().ReferenceSize = new Vector2(200, 100);
        var panel = canvas.AddPanel("panel", new PanelStyle(Red, Green, 10));
        panel.Rect.At(Align.BottomLeft, 0, 0, 40, 100);

        var texture = new RenderTexture("live", 40, 40);
        var camera = AddCamera(new Vector3(0, 0, -10), Quaternion.Identity);
        camera.Target = texture;
        camera.Background = Color.Clear;
        // The texture has 4 pixels per unit, so the box covers heights 28 to 36. The check at 32
        // finds it, and the one at 8 would if the picture were upside down.
        AddBox(new Vector3(0, 3, 0), Green);
        canvas.AddImage("live", texture).Rect.At(Align.BottomLeft, 50, 0, 40, 40);

        var text = canvas.AddLabel("text", "Wolf", new TextLook(FontFace.Bold, 30, Color.White));
        text.Rect.At(Align.BottomLeft, 100, 30, text.Measure().X, 40);
        var picture = Frame();

        Tell(
            "interface", NameAt(picture, new(20, 95, 0)), NameAt(picture, new(20, 60, 0)), NameAt(picture, new(1, 99, 0)),
            NameAt(picture, new(20, 5, 0)));
        Tell("live picture", NameAt(picture, new(70, 32, 0)), NameAt(picture, new(70, 8, 0)));
        Tell(
            "text",
            WhiteIn(picture, text.Rect.ScreenArea) is > 0.15f and < 0.6f,
            WhiteIn(picture, new Rect(100, 75, 99, 20)) == 0);

        canvas.AddDropdown("dropdown", new DropdownOption("one"));
        Tell("interface garbage", GarbageOfASecond());
    }

    private static float WhiteIn(Picture picture, Rect area)
    {
        var white = 0f;
        for (var y = (int)area.Y; y < area.MaxY; y++)
        {
            // The area counts y from the bottom but rows of the picture run from the top, hence
            // the flip.
            for (var x = (int)area.X; x < area.MaxX; x++)
                white += picture[x, picture.Height - 1 - y].G > 128 ? 1 : 0;
        }
        return white / (area.Width * area.Height);
    }
}
