using Varno.Battle;
using Varno.Content.Mobs;

namespace Varno.Content.Tests;

/// <summary>Whoever looks elsewhere hears what comes.</summary>
[Trait("takes", "20 s")]
public sealed class HeardFoeTests : PracticeFixture
{
    private const int Vermil = 1, Fights = 300, Gone = 30;
    /// <summary>What hits again within so many ticks is the same attack.</summary>
    private const int Pause = 30;
    /// <summary>So many ticks before a blow its sound may have begun.</summary>
    private const int Earlier = 60;
    /// <summary>A Warden's row, the phase of his entrance in which he greets, and how many ticks of it are none.</summary>
    private const int Boss = 2, Greeting = 3, Short = 6;
    private const float Away = 4;
    /// <summary>Many shots begin with this one. It tells nobody apart.</summary>
    private const string Common = "foe_shot";

    private readonly List<(int Tick, string Cue)> _heard = [];
    private int _tick;

    [Fact]
    public void No_small_foe_hits_or_shoots_without_a_sound_of_its_own()
    {
        Begin();
        Practise(Vermil, 0);
        Sounds.Began = (cue, _) =>
        {
            // A stand-in tells nobody apart. What is heard of hits and of the hero comes too late.
            if (cue is { Id: 0 } or { Name: Common } || cue.Name.StartsWith("ht_", StringComparison.Ordinal) || cue.Name.StartsWith("ver_", StringComparison.Ordinal)) return;
            _heard.Add((cue.Name.EndsWith("_lp", StringComparison.Ordinal) ? Fights : _tick, cue.Name));
        };
        List<string> faults = [];
        foreach (MOB_TABLE row in Data.MOB_TABLE_DICT.Values.DistinctBy(row => (row.s_MODEL, row.s_AI)).ToArray())
        {
            Until(() => StageResManager.LoadEnemy(row), 20);
            EnemyControllerBase foe = StageResManager.CreateEnemyByMob(row)!;
            // Wardens' helpers are heard with them.
            if (foe.GetType().Namespace == typeof(LampMoth).Namespace && !foe.IsBoss)
                foreach (int status in Silent(foe)) faults.Add($"{row.n_ID} {row.s_NAME} isn't heard before {Moves.Of(foe).FirstOrDefault(move => move.Number == status).Name ?? "his rest"} {status} hits");
            foe.BackToPool();
            foreach (BulletBase shot in Fight.Now.Bullets.ToArray()) shot.BackToPool();
            Ticks(Gone);
        }
        Faults.None(faults);
    }

    [Fact]
    public void Wardens_are_heard_as_they_greet_and_as_they_get_ready_for_a_blow()
    {
        Begin();
        Practise(Vermil, 0);
        Sounds.Began = (cue, _) => _heard.Add((_tick, cue.Name));
        List<string> faults = [];
        foreach (MOB_TABLE row in Data.MOB_TABLE_DICT.Values.Where(static row => row.n_TYPE == Boss).DistinctBy(static row => (row.s_MODEL, row.s_AI)).ToArray())
        {
            Until(() => StageResManager.LoadEnemy(row), 20);
            EnemyControllerBase foe = StageResManager.CreateEnemyByMob(row)!;
            if (foe is BossController warden)
            {
                warden.sNetSerialID = "foe";
                warden.SetPositionAndRotation(new(Away, Floor, 0), true);
                warden.SetActive(true);
                warden.Unlock();
                if (GreetsInSilence(warden)) faults.Add($"{row.n_ID} {row.s_NAME}, as he greets");
                StageUpdate.bIsHost = false;
                foreach ((int move, string name) in Moves.Of(warden))
                    if (IsSudden(warden, move)) faults.Add($"{row.n_ID} {row.s_NAME}, {name}");
                StageUpdate.bIsHost = true;
            }
            foe.BackToPool();
            foreach (BulletBase shot in Fight.Now.Bullets.ToArray()) shot.BackToPool();
            Ticks(1);
        }
        Faults.None(faults);
    }

    /// <summary>Plays his entrance to its end.</summary>
    private bool GreetsInSilence(BossController warden)
    {
        int greets = 0, debut = Moves.Now(warden);
        for (_tick = 0; _tick < Fights && !warden.CheckActStatus(0, -1); _tick++)
        {
            Ticks(1);
            if (warden.CheckActStatus(debut, Greeting) && greets++ == 0) _heard.Clear();
        }
        return greets > Short && _heard.Count == 0;
    }

    /// <summary>He strikes or shoots, but not at once, and until then nothing was heard.</summary>
    private bool IsSudden(EnemyControllerBase foe, int move)
    {
        foe.UpdateStatus(0, "", null);
        Stand();
        Ticks(Pause);
        foe.SetPositionAndRotation(new(Away, Floor, 0), true);
        Ticks(1);
        _heard.Clear();
        _tick = 0;
        HashSet<BulletBase> known = [.. Fight.Now.Bullets];
        (foe.Target, foe.TargetPos) = (Pupil, Pupil.Controller.LogicPosition);
        foe.UpdateStatus(move, "", null);
        for (; _tick < Pause; _tick++)
        {
            Pupil.Hp = Pupil.MaxHp;
            Ticks(1);
            if (Fight.Now.Bullets.Exists(shot => known.Add(shot) && shot is not CollideBullet)
                || foe.SceneObject.GetAllBelow<CollideBullet>().Any(box => box.IsActivate && box.SceneObject.Name != "CollideBullet")) break;
        }
        return _tick is > Short and < Pause && !_heard.Exists(sound => sound.Tick < _tick - Short / 2);
    }

    /// <summary>The statuses in which it hits or shoots, and nothing was heard before.</summary>
    private HashSet<int> Silent(EnemyControllerBase foe)
    {
        Stand();
        _heard.Clear();
        _tick = 0;
        foe.sNetSerialID = "foe";
        foe.SetPositionAndRotation(new(Away, Floor, 0), true);
        foe.SetActive(true);
        foe.Unlock();
        Ticks(1);
        HashSet<int> silent = [];
        int status = 0, began = 0, last = -Pause - 1;
        HashSet<BulletBase> known = [.. Fight.Now.Bullets];
        for (; _tick < Fights && foe.InGame; _tick++)
        {
            Pupil.Hp = Pupil.MaxHp;
            Ticks(1);
            bool shoots = false;
            foreach (BulletBase shot in Fight.Now.Bullets) shoots |= known.Add(shot) && shot is not CollideBullet;
            if (Moves.Now(foe) is var now && now != status) (status, began) = (now, _tick);
            if (!shoots && Pupil.Hp == Pupil.MaxHp) continue;
            if (_tick - last > Pause && !_heard.Exists(sound => sound.Tick >= Math.Min(began, _tick - Earlier))) silent.Add(status);
            last = _tick;
        }
        return silent;
    }
}
