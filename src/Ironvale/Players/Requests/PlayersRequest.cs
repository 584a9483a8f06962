using System.Text;
using System.Text.Json;

namespace Ironvale.Players;

/// <summary>
/// What a device asks of the players' service. A request travels to the master server as text, or is answered on the device
/// itself. Refusals are thrown as <see cref="CloudException"/>; their texts contain nothing that the device has sent.
/// </summary>
internal abstract record PlayersRequest
{
    // The word with which each kind of request begins on its way, and the most bytes of its text. What a request costs depends
    // on its length alone, so nobody reads a longer one.
    private static readonly (string Word, Type Type, int Longest)[] Kinds =
    [
        ("enter", typeof(EnterRequest), 500),
        ("sign-in", typeof(SignInRequest), 5_000),
        ("sign-out", typeof(SignOutRequest), 100),
        ("load", typeof(LoadRequest), 200),
        ("save", typeof(SaveRequest), 1_000_000),
        ("scores", typeof(ScoresRequest), 200),
        ("games", typeof(GamesRequest), 100),
        ("save-game", typeof(SaveGameRequest), 1_000_000),
        ("delete-game", typeof(DeleteGameRequest), 1_000),
    ];

    private const int LongestWord = 12;

    private static readonly JsonSerializerOptions Strict = new()
    {
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    public string Write()
    {
        var kind = Kinds.First(kind => kind.Type == GetType());
        return $"{kind.Word} {JsonSerializer.Serialize(this, kind.Type, Strict)}";
    }

    /// <summary>Throws an <see cref="InvalidDataException"/> if the text is no request, or longer than its kind may be.</summary>
    public static PlayersRequest Read(Stream text)
    {
        var word = new StringBuilder();
        for (int letter; word.Length <= LongestWord && (letter = text.ReadByte()) is not (-1 or ' ');)
            word.Append((char)letter);
        var kind = Array.Find(Kinds, kind => word.Equals(kind.Word));
        if (kind.Type is null)
            throw new InvalidDataException("A device has sent an unknown request.");
        var json = new byte[kind.Longest + 1];
        var length = text.ReadAtLeast(json, json.Length, throwOnEndOfStream: false);
        if (length > kind.Longest)
            throw new InvalidDataException($"A device has sent too long a request of the kind {kind.Word}.");
        try
        {
            if (JsonSerializer.Deserialize(json.AsSpan(0, length), kind.Type, Strict) is PlayersRequest request)
                return request;
        }
        catch (JsonException)
        {
            // The exception's own text would put into the log what the device has sent.
        }
        throw new InvalidDataException($"A device has sent a damaged request of the kind {kind.Word}.");
    }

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
