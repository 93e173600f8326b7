using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Films of all that Wardens, heroes, weapons, Moonstrikes and small foes do, for somebody at either side and for somebody higher up, and where something begins away from them.</summary>
public sealed class FilmMeasure
{
    /// <summary>Frames between two that are drawn, unless a film takes them.</summary>
    private const int Unseen = 1_000_000;

    [Fact(Explicit = true)]
    public void Films()
    {
        foreach ((MOB_TABLE warden, STAGE_TABLE stage) in WardenStageFixture.All())
        {
            if (!Measured.IsWanted(warden.s_NAME) || !Measured.IsMine()) continue;
            using var fight = new WardenFight();
            fight.Film(warden, stage);
        }
        using (var room = new Room()) room.FilmHeroes();
        using (var room = new Room()) room.FilmWeapons();
        using (var room = new Room()) room.FilmFoes();
    }

    private static void Keep(Film film, string name, string what, string where)
    {
        film.Save(Path.Combine(Environment.GetEnvironmentVariable("VARNO_FILMS")!, name, $"{what} {where}.png"));
        foreach (string fault in film.Faults) Measured.Row("films", name, what, where, fault);
    }

    private sealed class WardenFight : WardenStageFixture
    {
        private const int Longest = 720, Rests = 45, Sees = 30, Level = 40;
        private const float Before = 2, Ahead = 3, FromLedge = 4, FromWall = 1.2f;

        public void Film(MOB_TABLE warden, STAGE_TABLE stage)
        {
            GameWindow.Skip = Unseen;
            Begin(Math.Max(Level, stage.n_RANK));
            Data.STAGE_TABLE_DICT[stage.n_ID].n_TIME = 36_000;
            Meet(Data.STAGE_TABLE_DICT[stage.n_ID], warden);
            KeepCompany();
            Hero.MaxHp = Strong;
            (float left, float right) = Ends();
            float middle = (left + right) / 2;
            Vector3? ledge = Places().Skip(3).Select(static place => (Vector3?)place.Place).MinBy(place => MathF.Abs(place!.Value.X - middle));
            foreach ((int move, string name) in Moves.Of(Warden).ToArray())
            {
                Make(move, name, "to the right", middle - Before, Floor(middle + Ahead));
                if (ledge is { } high) Make(move, name, "to the left, up", MathF.Min(high.X + FromLedge, right - FromWall), high);
                else Make(move, name, "to the left", middle + Before, Floor(middle - Ahead));
            }

            void Make(int move, string name, string where, float x, Vector3 place)
            {
                Settle();
                Warden.Controller.SetLogicPosition(Warden.Controller.LogicPosition with { x = (int)(x * 1000) });
                Hero.Controller.SetLogicPosition(new(place));
                Hero.Velocity = VInt3.zero;
                Frames(Sees);
                (Warden.Target, Warden.TargetPos, Hero.Hp) = (Hero, Hero.Controller.LogicPosition, Strong);
                using var film = new Film(Warden, Hero);
                Warden.UpdateStatus(move, "", null);
                int rests = 0;
                film.Take(Longest, () =>
                {
                    if (Moves.Now(Warden) == 0) rests++;
                    StageUpdate.bIsHost = rests == 0;
                    Hero.Hp = Strong;
                    return rests > Rests;
                });
                Keep(film, $"{warden.s_NAME} {stage.n_ID}", name, where);
            }
        }
    }

    /// <summary>The practice room.</summary>
    private sealed class Room : PracticeFixture
    {
        private const int Hold = 9, Again = 50, Lasts = 170, Still = 30, Quick = 10, Lives = 900, Calm = 60, Presses = 3;
        private const int Stroke = 8, Shoots = 45, Combo = 90, Strikes = 12, Shines = 190;
        private const string Ahead = "Ahead", Shot = "A";
        private static readonly (string Where, int Side, Vector2 Place)[] Targets = [("to the right", 1, new(3.5f, 0)), ("to the left, up", -1, new(3.5f, 2.2f))];

        /// <summary>What he does while he shoots: the keys that he holds for it, one after the other, for how many frames each, and where his target is.</summary>
        private static readonly (string Name, string[] Keys, int Each, Vector2 Place)[] Stances =
        [
            ("stands", [], 0, new(4, 0)), ("aims up", [], 0, new(2.5f, 3)), ("aims down", ["S"], 16, new(2.5f, -0.5f)), ("crouches", ["Down"], 20, new(4, 0)),
            ("runs", [Ahead], 20, new(6, 0)), ("jumps", ["S"], 8, new(4, 1.5f)), ("falls", ["S"], 30, new(4, 1)), ("hangs at a wall", ["S", Ahead], 14, new(-4, 1)),
            ("dashes", ["D"], 8, new(6, 0)), ("dashes in the air", ["S", "D"], 10, new(6, 1)), ("takes the other one", ["R"], 3, new(4, 0)),
        ];

        public void FilmHeroes()
        {
            GameWindow.Skip = Unseen;
            Begin();
            foreach (CHARACTER_TABLE row in HeroIds().Select(id => Data.CHARACTER_TABLE_DICT[id]))
            {
                if (!Measured.IsWanted(row.s_NAME) || !Measured.IsMine()) continue;
                Practise(row.n_ID, 1);
                foreach ((int sort, int slot) in EachSort(Pupil))
                    foreach ((string where, int side, Vector2 place) in Targets)
                    {
                        Rest(slot, [place], side);
                        using var film = new Film(Pupil, Bags[0], Quick, scale: 1);
                        // Some skills go on with the next press, and what charges goes off with it.
                        WeaponStruct skill = Pupil.PlayerSkills[slot];
                        for (int press = 0, rests = 0; press < Presses && (rests <= Still || skill.Reload_index > 0); press++)
                        {
                            Keyboard.Feed(Keys[slot], true);
                            film.Take(Hold, static () => false);
                            Keyboard.Feed(Keys[slot], false);
                            rests = 0;
                            if (press < Presses - 1 && skill.ChargeTimer.IsStarted()) Until(() => !skill.ChargeTimer.IsStarted() || skill.ChargeLevel == skill.ChargeTime.Length - 1);
                            else film.Take(press < Presses - 1 ? Again : Lasts, () => (rests = Rests(Pupil) ? rests + 1 : 0) > Still);
                        }
                        Keep(film, row.s_NAME, $"{Pupil.PlayerSkills[slot].BulletData!.n_ID}", where);
                    }
                Choose(Pupil, 0);
                GoHome();
            }
        }

        public void FilmWeapons()
        {
            GameWindow.Skip = Unseen;
            Begin();
            foreach (WEAPON_TABLE row in Data.WEAPON_TABLE_DICT.Values.Where(static row => row.n_ENABLE_FLAG != 0).ToArray())
            {
                if (!Measured.IsWanted(row.s_MODEL) || !Measured.IsMine()) continue;
                TakeInHand(row.n_ID);
                Practise(HeroIds()[0], 1);
                foreach ((string stance, string[] keys, int each, Vector2 place) in Stances)
                    foreach ((string where, int side, _) in Targets)
                    {
                        Rest(0, [place], side);
                        SceneObject? wall = place.X < 0 ? Block(side, 4, 1, 8) : null;
                        string[] held = Array.ConvertAll(keys, key => key != Ahead ? key : side > 0 ? "Right" : "Left");
                        foreach (string key in held)
                        {
                            Keyboard.Feed(key, true);
                            Frames(each);
                        }
                        using var film = new Film(Pupil, Bags[0], Stroke, scale: 1);
                        Keyboard.Feed(Shot, true);
                        film.Take(keys.Length == 0 ? Combo : Shoots, static () => false);
                        foreach (string key in held.Append(Shot)) Keyboard.Feed(key, false);
                        film.Take(Shoots, static () => false);
                        Keep(film, row.s_MODEL, stance, where);
                        if (wall is not null) EngineObject.Remove(wall);
                    }
                GoHome();
            }
            FilmMoonstrikes();
        }

        private void FilmMoonstrikes()
        {
            Practise(HeroIds()[0], 1);
            foreach (FS_TABLE row in Data.FS_TABLE_DICT.Values.DistinctBy(static row => row.n_FS_ID).ToArray())
            {
                if (!Measured.IsWanted($"moonstrike {row.n_FS_ID}") || !Measured.IsMine()) continue;
                Wield(row);
                foreach ((string where, int side, Vector2 place) in Targets)
                {
                    Rest(Strike, [place], side);
                    using var film = new Film(Pupil, Bags[0], Strikes, scale: 0.6f);
                    Push(Strike, true);
                    film.Take(Shines, static () => false);
                    Keep(film, "moonstrikes", $"{row.n_FS_ID}", where);
                }
            }
        }

        public void FilmFoes()
        {
            GameWindow.Skip = Unseen;
            Begin();
            Practise(HeroIds()[0], 0);
            foreach (MOB_TABLE row in Data.MOB_TABLE_DICT.Values.DistinctBy(static row => (row.s_MODEL, row.s_AI, row.n_AVATAR)).ToArray())
            {
                if (!Measured.IsWanted(row.s_NAME) || !Measured.IsMine()) continue;
                StageResManager.LoadEnemy(row);
                Frames(60);
                foreach ((string where, int side, Vector2 place) in Targets)
                {
                    if (StageUpdate.StageSpawnEnemyByMob(row, "film") is not { } foe) continue;
                    if (foe is BossController) { foe.BackToPool(); break; }
                    foe.SetPositionAndRotation(new(-side * place.X, Floor + 0.2f, 0), side < 0);
                    foe.SetActive(true);
                    foe.Unlock();
                    Stand(side);
                    // Those of Wardens stay, and would hide him.
                    BattleInfoUI.Instance?.SetHiddenBossBar(true);
                    using var film = new Film(foe, Pupil, Calm, scale: 1);
                    film.Take(Lives, () => { Pupil.Hp = Pupil.MaxHp; return !foe.InGame; });
                    Keep(film, row.s_NAME, $"{row.n_ID}", where);
                    foreach (StageUpdate.EnemyCtrlID other in Fight.Now.Foes.ToArray()) other.mEnemy?.BackToPool();
                    foreach (BulletBase shot in Fight.Now.Bullets.ToArray()) shot.BackToPool();
                }
            }
        }
    }
}
