using System.Globalization;
using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>The same keys lead to the same fight, however often the player pauses: nobody and nothing of a stage has moved on meanwhile, no clock, no rest and no condition.</summary>
[Trait("takes", "20 s")]
public sealed class PausedStageTests
{
    private const int Most = 9000, Every = 50, Lasts = 100, Skills = 150;
    private const float Same = 0.05f;

    private static readonly string Assets = Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";
    private static readonly string[] Keys = ["Right", "Left", "Up", "Down", "A", "S", "Q", "E"];

    /// <summary>Something to see in a tick: where it is, or what it counts.</summary>
    private readonly record struct Sight(string Who, float X, float Y, float Count);

    private sealed class Game : ServedGame
    {
        public Game(string stage)
        {
            WallClock.Set(new(2026, 12, 26, 12, 0, 0));
            Start();
            Login();
            STAGE_TABLE row = Data.STAGE_TABLE_DICT.Values.First(s => s.s_STAGE == stage);
            if (row.n_RANK > 1) Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[row.n_RANK - 1].n_TOTAL_RANKEXP);
            StageUpdate.Seed = 1;
            Until(() => Travel.To(row, Servers));
            Until(() => StageUpdate.GetMainPlayerVC() is not null, 60);
        }

        public static void Pass(int frames = 1) => Frames(frames);
    }

    /// <summary>Between them they have rides, lifts, belts, wheels, crushers, jets, wind, pits, a quest, and a clock that runs out.</summary>
    public static TheoryData<string> Stages() => [.. (Environment.GetEnvironmentVariable("VARNO_STAGE") ?? "0105,0202,0604,8111").Split(',').Select(part => $"stage01_{part}_e1")];

    [Theory, MemberData(nameof(Stages))]
    public void A_pause_changes_nothing_in_what_follows(string stage)
    {
        List<int> keys = [];
        List<Sight[]> quiet = Play(stage, keys, pauses: false), paused = Play(stage, keys, pauses: true);
        for (int tick = 0; tick < quiet.Count; tick++)
        {
            Sight[] one = quiet[tick], other = tick < paused.Count ? paused[tick] : [];
            int at = Array.FindIndex(one, sight => Array.IndexOf(one, sight) is var i && (i >= other.Length || other[i].Who != sight.Who || MathF.Abs(other[i].X - sight.X) + MathF.Abs(other[i].Y - sight.Y) + MathF.Abs(other[i].Count - sight.Count) > Same));
            Assert.True(at < 0, at < 0 ? "" : $"{stage}, tick {tick} of {quiet.Count}: {one[at]}, and with pauses {other.ElementAtOrDefault(at)}");
        }
    }

    /// <summary>Sparks and a shaking picture have a chance of their own.</summary>
    [Theory]
    [InlineData("stage01_0104_e1")]
    [InlineData("stage01_0595_e2")]
    public void Looks_decide_nothing(string stage)
    {
        Assert.Equal(Fights(looks: 1), Fights(looks: 2));

        ulong[] Fights(int looks)
        {
            using var game = new Game(stage);
            LooseRandom.Seed(looks);
            var tourist = new Tourist(Assets);
            List<ulong> hashes = [];
            while (!tourist.Go(Most))
            {
                Game.Pass();
                hashes.Add(Fight.Now.Hash());
            }
            return [.. hashes.Distinct()];
        }
    }

    /// <summary>The tourist plays, or somebody with the keys that he has pressed.</summary>
    private static List<Sight[]> Play(string stage, List<int> keys, bool pauses)
    {
        using var game = new Game(stage);
        var tourist = new Tourist(Assets);
        List<Sight[]> seen = [];
        for (int frame = 0, tick = -1, held = 0; pauses ? frame < keys.Count : frame < Most && StageResManager.GetStageUpdate() is { IsEnd: false } && !tourist.Go(Most); frame++)
        {
            if (StageUpdate.GetMainPlayerVC() is { } hero) hero.Hp = hero.MaxHp;
            if (GameLogicUpdateManager.GameFrame != tick) seen.Add([.. Look()]);
            tick = GameLogicUpdateManager.GameFrame;
            bool talks = UI.IsOpen(StoryScreens.Talk) || UI.IsOpen(StageScreens.BossIntro);
            if (pauses)
            {
                for (int key = 0; key < Keys.Length; key++)
                    if (((keys[frame] ^ held) >> key & 1) != 0) Keyboard.Feed(Keys[key], (keys[frame] >> key & 1) != 0);
                held = keys[frame];
                if (talks) Pointers.Feed(0, new(Screen.Width / 2, Screen.Height / 2), (frame + 1) % 20 < 3);
                // A talk that has begun since somebody asked for a pause would go on in it.
                if (talks) VarnoGameManager.Instance.IsGamePause = false;
                else if (frame % Every == Every - 1) VarnoGameManager.Instance.IsGamePause = true;
            }
            else if (frame % Skills < 2)
                foreach (string skill in Keys[^2..]) Keyboard.Feed(skill, frame % Skills == 0);
            Game.Pass();
            if (!pauses) keys.Add(Enumerable.Range(0, Keys.Length).Sum(key => Keyboard.Held(Keys[key]) ? 1 << key : 0));
            if (!VarnoGameManager.Instance.IsGamePause) continue;
            Game.Pass(Lasts);
            VarnoGameManager.Instance.IsGamePause = false;
            while (VarnoGameManager.Instance.IsGamePause) Game.Pass();
        }
        return seen;
    }

    private static IEnumerable<Sight> Look()
    {
        yield return new("the clock", StageResManager.GetStageUpdate()?.fStageUseTime ?? 0, BattleInfoUI.Instance?.fCountDownTimerValue ?? 0, 0);
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            yield return At("the hero", hero, hero.Hp);
            foreach (WeaponStruct slot in hero.PlayerWeapons.Concat(hero.PlayerSkills)) yield return new("a rest", slot.MagazineRemain, slot.LastUseTimer.GetTime(), slot.ChargeTimer.GetTime());
            foreach (PerBuff buff in hero.selfBuffManager.listBuffs) yield return new($"condition {buff.nBuffID}", buff.fDuration, buff.nStack, 0);
        }
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
            if (entry.mEnemy is { InGame: true } foe) yield return At(foe.EnemyData!.s_NAME, foe, foe.Hp);
        foreach (PetControllerBase pet in Scenes.FindAll<PetControllerBase>())
            if (pet.SceneObject.IsOn) yield return new(pet.SceneObject.Name, pet.Place.X, pet.Place.Y, 0);
        foreach (BulletBase shot in Fight.Now.Bullets) yield return At("a shot", shot, 0);
        // What only flies about for show goes by frames.
        foreach (EventPointBase thing in Fight.Now.Events)
            if (thing is not MapCollisionEvent)
                foreach (Collider2D part in thing.SceneObject.GetAllBelow<Collider2D>()) yield return new(string.Create(CultureInfo.InvariantCulture, $"{thing.Kind} {thing.sSyncID}"), part.Bounds.Min.X, part.Bounds.Min.Y, part.ComponentEnabled ? 1 : 0);

        static Sight At(string who, Component it, int health) => new(who, it.Transform.Position.X, it.Transform.Position.Y, health);
    }
}
