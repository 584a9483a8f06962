using System.Text.Json;
using System.Text.Json.Serialization;

namespace Ironvale.Players;

/// <summary>
/// What a device asks of the players' service. A request travels to the master server as JSON, or is answered on the device
/// itself. Refusals are thrown as <see cref="CloudException"/>.
/// </summary>
[JsonDerivedType(typeof(EnterRequest), "enter")]
[JsonDerivedType(typeof(SignInRequest), "sign-in")]
[JsonDerivedType(typeof(SignOutRequest), "sign-out")]
[JsonDerivedType(typeof(ReportRequest), "report")]
[JsonDerivedType(typeof(AchievementsRequest), "achievements")]
[JsonDerivedType(typeof(ScoresRequest), "scores")]
[JsonDerivedType(typeof(GamesRequest), "games")]
[JsonDerivedType(typeof(SaveGameRequest), "save-game")]
[JsonDerivedType(typeof(DeleteGameRequest), "delete-game")]
[JsonDerivedType(typeof(AnonymousRequest), "anonymous")]
[JsonDerivedType(typeof(LinkRequest), "link")]
[JsonDerivedType(typeof(AccountRequest), "account")]
[JsonDerivedType(typeof(LeaveAccountRequest), "leave-account")]
[JsonDerivedType(typeof(ReadRequest), "read")]
[JsonDerivedType(typeof(WriteRequest), "write")]
[JsonDerivedType(typeof(SwapRequest), "swap")]
internal abstract record PlayersRequest
{
    /// <summary>
    /// Answers the request, as JSON, and says what the log should tell about it, if anything. Runs on a worker thread.
    /// </summary>
    public abstract (string Json, string? Complaint) AnswerAsText(PlayersService service, Visitor visitor);
}

internal abstract record PlayersRequest<T> : PlayersRequest
{
    public abstract T Answer(PlayersService service, Visitor visitor);

    public sealed override (string Json, string? Complaint) AnswerAsText(PlayersService service, Visitor visitor)
    {
        var answer = Answer(service, visitor);
        return (JsonSerializer.Serialize(answer), Complaint(answer));
    }

    /// <summary>What the log should say about a request that was answered; null for most.</summary>
    protected virtual string? Complaint(T answer) => null;
}
