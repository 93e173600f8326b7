using Microsoft.Data.Sqlite;

namespace Varno.Game.Tests;

/// <summary>Somebody who played the first version goes on with all that he had. Some of it has no row any more, and some that was kept nobody asks for.</summary>
public sealed class FirstPlayersTests : ServedGame
{
    /// <summary>That hammering brings something else now.</summary>
    private const int HammeringLetter = 10;

    private static int Letters => Ask(new RetrieveMailListReq()).MailList.Count(mail => mail.TitleID == HammeringLetter);

    [Fact]
    public void What_the_first_players_have_is_still_theirs()
    {
        Start();
        Login();
        Assert.Equal(0, Letters);
        string project = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(project, "Varno.slnx"))) project = Path.GetDirectoryName(project)!;
        using (var db = new SqliteConnection($"Data Source={Path.Combine(Folder, "server/players.db")};Pooling=False"))
        {
            db.Open();
            using SqliteCommand change = db.CreateCommand();
            change.CommandText = "UPDATE players SET state = $s";
            change.Parameters.AddWithValue("$s", File.ReadAllText(Path.Combine(project, "tests/Game.Tests/Session/first_players.json")));
            Assert.Equal(1, change.ExecuteNonQuery());
        }
        Login();
        Assert.Equal((40, 55000, 3, 4, 4), (Player.GetLV(), Player.GetCoppers(), Net.dicCharacter.Count, Net.dicWeapon.Count, Net.dicEquip.Count));
        Assert.Equal([111, 241, 251], Net.dicStage.Keys.Order());
        Assert.Empty(Player.GetListNetItemByType(ItemType.Material));      // the seeds are gone with what they were for
        Give(RewardType.Item, 1, 5);
        Assert.Equal(55005, Player.GetCoppers());

        Assert.Equal(1, Letters);
        Login();
        Assert.Equal(1, Letters);

        // Codes of seasons were kept without their year.
        Assert.Equal(2, Ask(new GiftBagCodeUseReq { CodeKey = "WARMSTOVE" }).ErrorCode);
        WallClock.Set(new(2027, 10, 1, 12, 0, 0));
        Login();
        Assert.Equal(0, Ask(new GiftBagCodeUseReq { CodeKey = "SWEPTLEAVES" }).ErrorCode);
    }
}
