using Microsoft.Data.Sqlite;

namespace Varno.Game.Tests;

/// <summary>The disk fills up while somebody plays.</summary>
public sealed class FullDiskTests : ServedGame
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

    private void Sql(string command)
    {
        using var db = new SqliteConnection($"Data Source={Path.Combine(Folder, "server", "players.db")};Pooling=False");
        db.Open();
        using SqliteCommand run = db.CreateCommand();
        run.CommandText = command;
        run.ExecuteNonQuery();
    }
}
