using Microsoft.Data.Sqlite;

namespace Varno.Game.Tests;

/// <summary>The disk fills up while somebody plays.</summary>
public sealed class FullDiskTests : GuildedGame
{
    [Fact]
    public void The_player_is_told_what_helps_and_goes_on_once_there_is_room()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "it has no disk that is always full");
        Start();
        Login();
        int crystals = PlayerHelper.Instance.GetTotalJewel();
        bool? bought = null;
        Sql("CREATE TRIGGER full BEFORE UPDATE ON players BEGIN SELECT RAISE(ABORT, 'full'); END");
        string trial = Path.Combine(Folder, $"trial.{Environment.ProcessId}.new");
        File.CreateSymbolicLink(trial, "/dev/full");
        Net.Send(new ChargeEnergyReq { ChargeType = (sbyte)ChargeType.Gold }, completed: done => bought = done);
        Until(() => UI.Find(CommonUI.Id) is { IsLock: false });
        CommonUI question = UI.Find(CommonUI.Id)!;
        Assert.Contains(question.SceneObject.GetAllBelow<Text>(), text => text.Value == LocalizationManager.Instance.GetStr(FileTrouble.Saving));
        Assert.Equal((null, crystals), (bought, PlayerHelper.Instance.GetTotalJewel()));

        File.Delete(trial);
        Sql("DROP TRIGGER full");
        question.OnClickYes();
        Until(() => bought is not null);
        Assert.True(bought);
        Assert.True(PlayerHelper.Instance.GetTotalJewel() < crystals);
    }

    [Fact]
    public void Whoever_fetches_the_whole_game_learns_that_there_is_no_room_for_it()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "it has no disk that is always full");
        Start();
        Until(() => !UIManager.Instance.IsLoading);
        AssetsBundleManager bundles = AssetsBundleManager.Instance;
        bundles.GetFileInfo(bundles.GetListNotyetDownload()[0], out AssetbundleId? first);
        string kept = Directory.CreateDirectory(Path.Combine(AppFiles.PersistentDir, "bundles")).FullName;
        File.CreateSymbolicLink(Path.Combine(kept, $"{first!.hash}.{Environment.ProcessId}.new"), "/dev/full");
        bundles.LoadAllAssetBundle();
        Until(() => UI.Find(CommonUI.Id) is { IsLock: false });
        UI.Find(CommonUI.Id)!.OnClickYes();
        Until(() => UI.Find(CommonUI.Id) is { IsLock: false } box && box.SceneObject.GetAllBelow<Text>().Any(text => text.Value == LocalizationManager.Instance.GetStr(FileTrouble.Saving)), 60);
        Assert.Equal(first.size, bundles.GetSizeNotyetDownload());

        // The disk has room again.
        UI.Find(CommonUI.Id)!.OnClickYes();
        Until(() => !UIManager.Instance.IsLoading);
        Assert.Equal(0, bundles.GetSizeNotyetDownload());
    }

    /// <summary>What a new week settles comes out the same the next time: it is done once more to see whether anything else has changed.</summary>
    [Fact]
    public void Whoever_only_looks_after_a_siege_locks_no_guild()
    {
        const int Gate = 157011;
        WallClock.Set(new(2026, 12, 26, 12, 0, 0));
        FoundGuild(0, 0);
        Ask<string>(done => Net.StageStartReq(Gate, "", 0, done));
        Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = Gate, Result = (sbyte)StageResult.Win, Score = 1000 }, done));
        WallClock.Set(WallClock.UtcNow.AddDays(2));
        Sql("CREATE TRIGGER full BEFORE UPDATE ON players BEGIN SELECT RAISE(ABORT, 'full'); END");
        Assert.Contains(Ask(new RetrieveMailListReq()).MailList, letter => letter.About == "GUILD_SQUARE_SIEGE");
        Sql("DROP TRIGGER full");
        var next = new Thread(() => Servers.Enrich(GameServerService.Instance.ServiceToken, 1, 0)) { IsBackground = true };
        next.Start();
        Assert.True(next.Join(TimeSpan.FromSeconds(20)));
    }

    private void Sql(string command)
    {
        using var db = new SqliteConnection($"Data Source={Path.Combine(Folder, "server", "players.db")};Pooling=False");
        db.Open();
        using SqliteCommand run = db.CreateCommand();
        run.CommandText = command;
        run.ExecuteNonQuery();
    }
}
