using System.Globalization;
using Ironvale.Engine.Graphics;
using Ironvale.Players;
using Ironvale.UI.Menus;

namespace Ironvale.Services;

/// <summary>
/// Saves games to slots of the online-games service, which isn't the game's own server. Each slot holds one saved game with a
/// picture of the screen. If a call names no slot, the player chooses one. Wait for the answer to one request before making the
/// next.
/// </summary>
public sealed class GPGGameSave
{
    // The greatest width of a slot's picture in pixels. The picture is only shown small.
    private const int k_coverWidth = 480;

    private Picture? mScreenImage;

    /// <summary>
    /// Makes the new data for a slot out of its present data, which is null if the slot is empty or wasn't read.
    /// </summary>
    public delegate byte[] FuncGetGameData(byte[]? loaded);

    /// <summary>Receives the data of a slot, or null after a failure.</summary>
    public delegate void ActionGameLoad(SavedGameStatus status, byte[]? data);

    /// <summary>Whether each save takes a picture of its own if <see cref="CaptureScreenshot"/> has taken none.</summary>
    public bool GenerateScreenshot { get; set; } = true;

    /// <summary>
    /// Takes the picture for all saves until <see cref="ClearScreenshot"/> is called. Does nothing without a window.
    /// </summary>
    public void CaptureScreenshot()
    {
        if (TakePicture() is { } taken)
            mScreenImage = taken;
    }

    public void ClearScreenshot() => mScreenImage = null;

    /// <param name="filename">
    /// The slot's name. If empty, the player chooses a slot. Only a chosen slot's present data is passed to
    /// <paramref name="pGetGameData"/>.
    /// </param>
    /// <param name="Description">A description that the player sees.</param>
    /// <param name="playedTime">The time played so far. A slot whose game was played for longer isn't overwritten.</param>
    /// <param name="pGetGameData">Makes the data to save.</param>
    /// <param name="pActionSave">Called with the result.</param>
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
        // Taken before the list of slots opens and covers the screen.
        var screen = mScreenImage ?? (GenerateScreenshot ? TakePicture() : null);
        if (filename.Length > 0)
        {
            Write(filename, null);
            return;
        }
        UISavedGames.Ask(Strings.SaveGameProgess, canChange: true, slot =>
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
            Commit(new SavedGame(name, Description, playedTime, pGetGameData(held), MakeCover(screen)), pActionSave);
    }

    /// <param name="filename">The slot's name. If empty, the player chooses a slot.</param>
    /// <param name="pAction">Called with the slot's data.</param>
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
            UISavedGames.Ask(Strings.SelectSavedGame, canChange: false, slot => pAction(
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

    private static Picture? TakePicture()
    {
        if (!Window.IsOpen)
            return null;
        var taken = Window.Capture();
        Log.Info("Captured screen");
        return taken;
    }

    private static byte[]? MakeCover(Picture? cover)
    {
        while (cover?.Width > k_coverWidth)
            cover = cover.Halved();
        return cover?.ToPng();
    }
}
