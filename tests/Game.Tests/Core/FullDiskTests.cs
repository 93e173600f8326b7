using Microsoft.Data.Sqlite;

namespace Varno.Game.Tests;

/// <summary>The disk fills up while somebody plays.</summary>
public sealed class FullDiskTests : ServedGame
{
    private static void Refill(Action<bool>? over = null) => Net.Send(new ChargeEnergyReq { ChargeType = (sbyte)ChargeType.Gold }, completed: over);

    [Fact]
    public void The_player_is_told_what_helps_and_loses_nothing()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "it has no disk that is always full");
        Start();
        Login();
        string trial = Path.Combine(Folder, $"trial.{Environment.ProcessId}.new");
        File.CreateSymbolicLink(trial, "/dev/full");
        Sql("CREATE TRIGGER full BEFORE UPDATE ON players BEGIN SELECT RAISE(ABORT, 'full'); END");
        int crystals = PlayerHelper.Instance.GetTotalJewel();
        Refill();
        Until(() => UI.Find(CommonUI.Id) is { IsLock: false });
        Assert.Contains(UI.Find(CommonUI.Id)!.SceneObject.GetAllBelow<Text>(), text => text.Value == LocalizationManager.Instance.GetStr(FileTrouble.Saving));
        UI.Find(CommonUI.Id)!.OnClickYes();

        File.Delete(trial);
        Sql("DROP TRIGGER full");
        Assert.Equal(crystals, PlayerHelper.Instance.GetTotalJewel());
        Assert.True(Ask<bool>(Refill));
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
