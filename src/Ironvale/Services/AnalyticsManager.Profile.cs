/*
 * Turns changes in a player's gold, items, score and achievements into analytics events. Gains and
 * losses of gold and items pass through Acquired and Spent, which fix the keys of their events and
 * derive the currency type from the source. These and the achievement events go to SendToEngine,
 * while player details, the chosen equipment and score gains go to LogCustomEvent. No balance is
 * kept here, so callers must supply it.
 */
using Ironvale.Profile;

namespace Ironvale.Services;

/// <summary>Events about what players earn and spend.</summary>
public static partial class AnalyticsManager
{
    public static void PlayerData(string userId, int level, string playerName, uint score, string vehicleID, int currency) =>
        LogCustomEvent(
            "PlayerInfo",
            ("user_id", userId),
            ("level", level),
            ("playerName", playerName),
            ("score", score),
            ("vehicleID", vehicleID),
            ("currency", currency));

    /// <summary>
    /// Slots and buffes are each joined into one text: "a" and "b" become "a,b", and an empty
    /// sequence becomes an empty text.
    /// </summary>
    public static void inventorySelect(
        string vehicleID, string decals, string skin, IEnumerable<string> slots, IEnumerable<string> buffes) => LogCustomEvent(
        "inventorySelect",
        ("vehicleID", vehicleID),
        ("decals", decals),
        ("skin", skin),
        ("slots", string.Join(',', slots)),
        ("buffes", string.Join(',', buffes)));

    public static void ScoreAcquired(string source, uint amount, uint balance, string transactionId) =>
        LogCustomEvent("Score_Acquired", ("amount", amount), ("balance", balance));

    /// <summary>
    /// Gold is both item type and item id, so value 50 with balance 250 is sent as amount 50,
    /// balance 250.
    /// </summary>
    public static void CurrencyAcquired(string source, int value, int balance, string transactionId) =>
        Acquired("Gold", source, "Gold", value, balance, transactionId);

    public static void CurrencySpent(string source, int value, int balance, string transactionId) =>
        Spent("Gold", source, "Gold", value, balance, transactionId);

    /// <summary>
    /// One call reports one item: the amount is fixed at 1, and count is sent as the balance. Count
    /// 3 gives amount 1, balance 3.
    /// </summary>
    public static void NoConsumableAcquired(string id, string source, string transactionId, int count) =>
        Acquired("NoConsumable", source, id, 1, count, transactionId);

    public static void ConsumableAcquired(string id, string source, string transactionId, int count) =>
        Acquired("Consumable", source, id, 1, count, transactionId);

    /// <summary>
    /// Unlike in ConsumableAcquired, count is the amount here, and the balance is passed
    /// separately.
    /// </summary>
    public static void ConsumableSpent(string source, string itemId, int count, int balance, string transactionId) =>
        Spent("Consumable", source, itemId, count, balance, transactionId);

    public static void DecalAcquired(string id, string source, string transactionId, int count) =>
        Acquired("Decal", source, id, 1, count, transactionId);

    public static void SkinAcquired(string id, string source, string transactionId, int count) =>
        Acquired("Skin", source, id, 1, count, transactionId);

    /// <summary>
    /// The title is sent as item_id, so a renamed tank appears under another id.
    /// </summary>
    public static void TankAcquired(string title, string source, string transactionId, int count) =>
        Acquired("Tank", source, title, 1, count, transactionId);

    /// <summary>Reports the achievement under its English name in every language, so that reports can be compared.</summary>
    public static void AchievementStep(int step, string achievementId) => SendToEngine(
        "achievement_step", ("step_index", step), ("achievement", Achievements.GetInternalDescriptionEn(achievementId)));

    public static void AchievementUnlocked(string achievementId) =>
        SendToEngine("achievement_unlocked", ("achievement", Achievements.GetInternalDescriptionEn(achievementId)));

    /// <summary>
    /// The source is sent as the context and also decides the currency type. The comparison is
    /// exact: "store" gives "premium", but "Store" gives "soft".
    /// </summary>
    private static void Acquired(string itemType, string source, string itemId, int amount, int balance, string transactionId) =>
        SendToEngine(
            "item_acquired",
            ("currency_type", CurrencyOf(source)),
            ("context", source),
            ("amount", amount),
            ("item_id", itemId),
            ("balance", balance),
            ("item_type", itemType),
            ("transaction_id", transactionId));

    /// <summary>
    /// The amount keeps the sign it was given; the event's name is what marks it as spending.
    /// </summary>
    private static void Spent(string itemType, string source, string itemId, int amount, int balance, string transactionId) =>
        SendToEngine(
            "item_spent",
            ("currency_type", CurrencyOf(source)),
            ("context", source),
            ("amount", amount),
            ("item_id", itemId),
            ("item_type", itemType),
            ("transaction_id", transactionId),
            ("balance", balance));

    /// <summary>"premium" for what was bought with money, "soft" for what was earned by playing.</summary>
    private static string CurrencyOf(string source) => source == "store" ? "premium" : "soft";
}
