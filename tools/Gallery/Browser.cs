using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.Gallery;

/// <summary>
/// Shows all exhibits, such as models, effects and panels, in one window: a list to choose from, then the chosen one until
/// Escape.
/// </summary>
internal sealed class Browser(IReadOnlyList<Exhibit> exhibits)
{
    private Exhibit? chosen;

    /// <summary>Runs until the window is closed.</summary>
    public void Run()
    {
        for (var isOpen = true; isOpen;)
        {
            Program.BeginWorld();
            chosen = null;
            Window.SetTitle("Gallery");
            ShowList();
            GameLoop.Run();
            isOpen = chosen is not null && Watch(chosen);
        }
    }

    // Returns true when the user wants to go back to the list.
    private static bool Watch(Exhibit exhibit)
    {
        Program.BeginWorld();
        Window.SetTitle($"Gallery: {exhibit.Name} (Escape goes back)");
        var door = new SceneObject("Door").Add<Door>();
        exhibit.Show();
        GameLoop.Run();
        return door.WasUsed;
    }

    private void ShowList()
    {
        MenuKeys.Bind();
        var canvas = Ui.MakeCanvas();
        canvas.AddPanel("Backdrop", Theme.Backdrop);
        var list = canvas.AddCard("Gallery", "Gallery", Icons.Eye).Fill(new Edges(220, 40)).AddScrollView("Exhibits");
        list.Object.Require<UiRect>().Growing();
        foreach (var exhibit in exhibits)
        {
            var row = list.Content!.AddRow(exhibit.Name, Theme.Margin);
            row.Stretches = false;
            var button = row.Rect.AddButton("Open", exhibit.Name, Theme.SteelButton);
            button.Rect.AtLeast(220, 0);
            button.Clicked.Add(() => Choose(exhibit));
            row.Rect.AddLabel("About", exhibit.About, Theme.Body);
        }
    }

    private void Choose(Exhibit exhibit)
    {
        chosen = exhibit;
        GameLoop.Quit($"{exhibit.Name} is next");
    }

    private sealed class Door : Component
    {
        public bool WasUsed { get; private set; }

        protected override void OnFrame()
        {
            if (!Keyboard.WasPressed(Key.Escape))
                return;
            WasUsed = true;
            GameLoop.Quit("back to the list");
        }
    }
}
