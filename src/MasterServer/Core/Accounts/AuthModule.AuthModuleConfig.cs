namespace Ironvale.MasterServer.Core.Accounts;

public partial class AuthModule
{
    /// <summary>Which usernames may be registered. Letter case doesn't matter; the lists are in lower case.</summary>
    public sealed class AuthModuleConfig
    {
        public List<string> ForbiddenUsernames { get; init; } = [];

        public List<string> ForbiddenWordsInUsernames { get; init; } = [];

        public int UsernameMaxChars { get; init; } = 12;

        public int UsernameMinChars { get; init; } = 3;
    }
}
