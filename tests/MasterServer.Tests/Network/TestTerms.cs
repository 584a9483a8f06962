using Ironvale.MasterServer.Core.Messages;

namespace Ironvale.MasterServer.Tests.Network;

/// <summary>The terms of messages in tests that aren't about them.</summary>
internal static class TestTerms
{
    public static readonly MessageTerms Free = new(Sender.Anybody, 100_000, 30_000);
}
