using System.Globalization;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Services;

/// <summary>
/// Keeps a game in a slot of the online-games service, with a picture of the screen. The player chooses the slot unless it is
/// named. One request at a time.
/// </summary>
public sealed class GPGGameSave
{
    // A cover is shown small.
    private const int k_coverWidth = 480;

    private Picture? mScreenImage;

    /// <summary>Gets what the slot holds, null for an empty one, and gives what it is to hold.</summary>
    public delegate byte[] FuncGetGameData(byte[]? loaded);

    /// <summary>Gets what the slot holds, null after a failure.</summary>
    public delegate void ActionGameLoad(SavedGameStatus status, byte[]? data);

    /// <summary>Whether a picture is taken when the game is written, unless there is one already.</summary>
    public bool GenerateScreenshot { get; set; } = true;

    /// <summary>Takes the cover's picture now. There is none without a window.</summary>
    public void CaptureScreenshot()
    {
        if (!Window.IsOpen)
            return;
        mScreenImage = Window.Capture();
        Log.Info("Captured screen");
    }

    public void ClearScreenshot() => mScreenImage = null;

    /// <param name="filename">The slot; it is replaced unread. Empty to let the player choose one.</param>
    /// <param name="Description">For the player.</param>
    /// <param name="playedTime">Less than the slot has changes nothing there.</param>
    /// <param name="pGetGameData">Makes the data.</param>
    /// <param name="pActionSave">Hears what became of it.</param>
    public void SaveToCloud(
        string filename, string Description, TimeSpan playedTime, FuncGetGameData pGetGameData,
        Action<SavedGameStatus> pActionSave)
    {
        if (SocialManager.Instance is not { authenticated: true })
        {
            Log.Warning("erro SaveToCloud, not loged");
            pActionSave(SavedGameStatus.InternalError);
            return;
        }
        Log.Info("Saving progress to the cloud...");
        // The choice of a slot would cover it.
        if (mScreenImage is null && GenerateScreenshot)
            CaptureScreenshot();
        if (filename.Length > 0)
        {
            Write(filename, null);
            return;
        }
        WindowsManager.Instance!.ShowSavedGames(Strings.SaveGameProgess, canChange: true, slot =>
        {
            if (slot is null)
            {
                Log.Warning($"Error selecting save game: {SavedGameStatus.InternalError}");
                pActionSave(SavedGameStatus.InternalError);
                return;
            }
            Log.Info($"opening saved game:  {slot.Name}");
            if (slot.Name.Length > 0)
                Write(slot.Name, slot.Data);
            else
                Write("save" + Clock.UtcNow.ToLocalTime().ToBinary().ToString(CultureInfo.InvariantCulture), null);
        });

        void Write(string name, byte[]? held) =>
            Commit(new SavedGame(name, Description, playedTime, pGetGameData(held), MakeCover()), pActionSave);
    }

    /// <param name="filename">The slot; empty to let the player choose one.</param>
    /// <param name="pAction">Gets what it holds.</param>
    public void LoadFromCloud(string filename, ActionGameLoad pAction)
    {
        if (SocialManager.Instance is not { authenticated: true })
        {
            pAction(SavedGameStatus.InternalError, null);
            return;
        }
        Log.Info("Loading game progress from the cloud.");
        if (filename.Length == 0)
        {
            WindowsManager.Instance!.ShowSavedGames(Strings.SelectSavedGame, canChange: false, slot => pAction(
                slot is null ? SavedGameStatus.InternalError : SavedGameStatus.Success, slot?.Data));
            return;
        }
        SavedGames.Load(filename, (status, game) =>
        {
            if (game is null && status == SavedGameStatus.Success)
                status = SavedGameStatus.BadInput;
            if (status != SavedGameStatus.Success)
                Log.Warning($"Error opening game: {status}");
            pAction(status, game?.Data);
        });
    }

    private static void Commit(SavedGame game, Action<SavedGameStatus> onAnswer)
    {
        Log.Info($"Saving to {game.Name}");
        Log.Info(game.Cover is null ? "No image avail" : $"Save image of len {game.Cover.Length}");
        SavedGames.Commit(game, status =>
        {
            if (status == SavedGameStatus.Success)
                Log.Info($"Game {game.Description} written");
            else
                Log.Warning($"Error saving game: {status}");
            onAnswer(status);
        });
    }

    private byte[]? MakeCover()
    {
        var cover = mScreenImage;
        while (cover?.Width > k_coverWidth)
            cover = cover.Halved();
        return cover?.ToPng();
    }
}
