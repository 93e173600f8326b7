namespace Varno.Shared;

/// <summary>The kinds of rankings; the last value is their number.</summary>
public enum RankType
{
    TopID = 0, TopPower = 1, TopLevel = 2, TopWeapon = 3, TopTrophy = 4, TopQuestComplete = 5, TopSmashVictor = 6, TopOneByOneVictor = 7,
    TopThreeByThreeVictor = 8, TopFiveByFiveVictor = 9, TopPVETop = 10, TopGuildPower = 11, TopGuildAction = 12, TopMaxCount = 13,
}
