using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Whoever has fallen before a Warden may fight him again: both as strong as at first, and whatever the first fight has changed is as it was.</summary>
[Trait("takes", "long")]
public sealed class SecondTryTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_fight_begins_anew(int part)
    {
        const int Parts = 2;
        (MOB_TABLE, STAGE_TABLE)[] all = [.. WardenStageFixture.All().Where(static one => one.Item2.n_TYPE is (int)StageType.Scenario or (int)StageType.BossChallenge)];
        string? only = Environment.GetEnvironmentVariable("VARNO_WARDEN");
        List<string> faults = [];
        for (int i = part; i < all.Length; i += Parts)
        {
            (MOB_TABLE warden, STAGE_TABLE stage) = all[i];
            if (only is not null && !warden.s_NAME.Contains(only, StringComparison.OrdinalIgnoreCase)) continue;
            using var player = new Fallen();
            try { faults.AddRange(player.Try(warden, stage).Select(fault => $"{warden.s_NAME} in {stage.n_ID}: {fault}")); }
            catch (TimeoutException e) { faults.Add($"{warden.s_NAME} in {stage.n_ID}: {e}"); }
        }
        Faults.None(faults);
    }

    private sealed class Fallen : WardenStageFixture
    {
        private const int Level = 45, Fights = 25, Settles = 6, Left = 3;

        public IEnumerable<string> Try(MOB_TABLE warden, STAGE_TABLE stage)
        {
            Begin(Level);
            Meet(stage, warden, alone: false);
            int foes = Wardens().Length;
            float began = StageResManager.GetStageUpdate()!.fStageUseTime;
            Hero.MaxHp = Hero.Hp = Strong;
            // He has used up what changes with his health.
            foreach (EnemyControllerBase one in Wardens()) one.Hp = one.MaxHp / Left;
            Frames((int)(Fights / Tick), Tick);
            Hero.HurtPercent(100, WeaponType.Buster, "");
            Until(static () => UI.Find(BattleInfoUI.Id) is { TakesArrows: true }, 20);
            int said = Said.Count;
            if (!StageResManager.GetStageUpdate()!.SecondTry.IsOpen)
            {
                yield return "there is no fight to begin anew";
                yield break;
            }
            BattleInfoUI.Instance!.TryAgain();
            Frames(120);
            EnemyControllerBase[] back = Wardens();
            if (back.Length != foes) yield return $"{back.Length} of {foes} are back";
            foreach (EnemyControllerBase one in back)
                if (one.Hp < one.MaxHp) yield return $"he begins with {one.Hp} of {one.MaxHp}";
            if (!Scenes.FindAll<BossBar>().Any(static bar => bar.IsWorking)) yield return "nobody sees his health";
            if (Hero.Hp < Hero.MaxHp / 2) yield return $"the hero begins with {Hero.Hp} of {Hero.MaxHp}";
            if (StageResManager.GetStageUpdate()!.fStageUseTime < began + Fights) yield return "the clock has gone back";
            Frames((int)(Settles / Tick), Tick);
            foreach (EnemyControllerBase one in Wardens()) one.Kill();
            foreach (string line in Said.Skip(said).Where(static line => line.Contains("rror", StringComparison.Ordinal)).Take(2)) yield return line;
        }

        private static EnemyControllerBase[] Wardens() => [.. Fight.Now.Foes.Select(static foe => foe.mEnemy).OfType<EnemyControllerBase>().Where(static foe => foe is { IsBoss: true, Hp: > 0, InGame: true })];
    }
}
