using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Films of all that Wardens, heroes and small foes do, for somebody at either side and for somebody higher up, and where something begins away from them.</summary>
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
        private static readonly (string Where, int Side, Vector2 Place)[] Targets = [("to the right", 1, new(3.5f, 0)), ("to the left, up", -1, new(3.5f, 2.2f))];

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
