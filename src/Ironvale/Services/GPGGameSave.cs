using System.Globalization;
using Ironvale.Engine.Services;

namespace Ironvale.Services;

/// <summary>
/// Keeps a game in a slot of the online-games service. Without a name it takes the slot that was played longest, since there is
/// no screen to choose one. One request at a time.
/// </summary>
public sealed class GPGGameSave
{
    /// <summary>Gets what the slot holds, null for an empty one, and gives what it is to hold.</summary>
    public delegate byte[] FuncGetGameData(byte[]? loaded);

    /// <summary>Gets what the slot holds, null after a failure.</summary>
    public delegate void ActionGameLoad(SavedGameStatus status, byte[]? data);

    /// <param name="filename">The slot; it is replaced unread. Empty to go on in the player's last one.</param>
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
        if (filename.Length > 0)
        {
            Write(filename, null);
            return;
        }
        SavedGames.List((status, games) =>
        {
            if (status != SavedGameStatus.Success)
                pActionSave(status);
            else if (games.Count > 0)
                Write(games[0].Name, games[0].Data);
            else
                Write("save" + Clock.UtcNow.ToLocalTime().ToBinary().ToString(CultureInfo.InvariantCulture), null);
        });

        void Write(string name, byte[]? held) =>
            SavedGames.Commit(new SavedGame(name, Description, playedTime, pGetGameData(held)), pActionSave);
    }

    /// <param name="filename">The slot; empty for the player's last one.</param>
    /// <param name="pAction">Gets what it holds.</param>
    public void LoadFromCloud(string filename, ActionGameLoad pAction)
    {
        if (SocialManager.Instance is not { authenticated: true })
        {
            pAction(SavedGameStatus.InternalError, null);
            return;
        }
        Log.Info("Loading game progress from the cloud.");
        if (filename.Length > 0)
            SavedGames.Load(filename, Report);
        else
            SavedGames.List((status, games) => Report(status, games.FirstOrDefault()));

        void Report(SavedGameStatus status, SavedGame? game) => pAction(
            game is null && status == SavedGameStatus.Success ? SavedGameStatus.BadInput : status, game?.Data);
    }
}
