using Ironvale.Engine.Platform;
using Ironvale.Engine.Services;
using Ironvale.Services;

namespace Ironvale.Tests.Services;

public sealed class SavedGameTests : GameTest
{
    private readonly GPGGameSave saves = new();
    private string told = "";

    [Fact]
    public void A_game_goes_on_where_it_was_played_longest()
    {
        Save("", 1, 1);
        Assert.Equal("InternalError ", told); // nobody is signed in
        told = "";
        StartOptions.Read(["-account", $"Ana{Guid.NewGuid()}"]);
        new SceneObject("Accounts").Add<SocialManager>();
        GamesService.Authenticate(static _ => { });
        GameLoop.StepFor(0.1);
        Save("", 1, 10);
        Save("", 2, 20); // goes on in the same slot
        Save("other", 9, 5);
        Load("");
        Load("other");
        Load("missing");
        Assert.Equal("Success Success Success Success:1,2 Success:9 BadInput: ", told);
        Save("other", 8, 4); // from a device that was left behind
        told = "";
        Load("other");
        Assert.Equal("Success:9 ", told);
    }

    private void Save(string name, byte data, int minutes)
    {
        saves.SaveToCloud(
            name, "test", TimeSpan.FromMinutes(minutes), held => [.. held ?? [], data], status => told += $"{status} ");
        GameLoop.StepFor(0.1);
    }

    private void Load(string name)
    {
        saves.LoadFromCloud(name, (status, data) => told += $"{status}:{string.Join(',', data ?? [])} ");
        GameLoop.StepFor(0.1);
    }
}
