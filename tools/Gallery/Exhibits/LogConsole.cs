/*
 * Puts a GUIConsole over a backdrop and then writes sixty information messages, one warning and
 * one error, so that the console has a long log of three levels to show.
 */
using Ironvale.Engine.Platform;
using Ironvale.Engine.UI;
using Ironvale.MasterServer.Core.Utilities;

namespace Ironvale.Gallery.Exhibits;

public sealed class LogConsole : Exhibit
{
    public override string About => "the program's log on the screen";

    public override void Show()
    {
        Ui.MakeCanvas().AddPanel("Backdrop", Theme.Backdrop);
        new SceneObject("Log").Add<GUIConsole>();
        for (var i = 1; i <= 60; i++)
            Log.Info($"Message {i} of a program that has much to say");
        Log.Warning("Something may be wrong");
        Log.Error("Something is wrong");
    }
}
