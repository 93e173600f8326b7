using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>The two skills of every hero, against somebody who stands close ahead.</summary>
[Trait("takes", "10 s")]
public sealed class EverySkillTests : PracticeFixture
{
    private const int Hits = 1, Calls = 16, MostUses = 12, Pause = 45, Change = 15421, ComboHero = 55, SkillLevel = 20;
    private const float Away = 1.6f;
    /// <summary>They wait for a blow and answer it.</summary>
    private static readonly int[] Others = [16311, 17111];
    /// <summary>It shoots on by itself, and a second press puts it out.</summary>
    private const int GoesOut = 12612;

    private readonly HashSet<string> _heard = [];
    private string? _unmade;
    private Sandbag _foe = null!;
    private VInt3 _home;
    private bool _isHelped;

    [Fact]
    public void Every_skill_hits_or_helps_opens_only_what_can_be_used_and_needs_a_rest()
    {
        Begin();
        Sounds.Began = (cue, _) =>
        {
            _heard.Add(cue.Name);
            // Of what nobody has made, something plays that only resembles it.
            if (cue.Id == 0) _unmade = cue.Name;
        };
        List<string> faults = [];
        foreach (int id in HeroIds())
        {
            VarnoCharacter hero = Meet(id);
            foreach ((_, int slot) in EachSort(hero))
                if (Fault(hero, slot) is { } fault) faults.Add($"{Data.CHARACTER_TABLE_DICT[id].s_NAME} {hero.PlayerSkills[slot].BulletData!.n_ID} {fault}");
            GoHome();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void What_makes_a_skill_stronger_counts_for_all_its_steps_at_any_level()
    {
        Begin();
        VarnoCharacter hero = Meet(ComboHero);
        hero.PlayerSkills[0].SkillLV = SkillLevel;
        int[] plain = Cuts();
        GoHome();
        hero = Meet(ComboHero);
        hero.PlayerSkills[0].SkillLV = SkillLevel;
        hero.tRefPassiveskill!.AddPassivesSkill(Change, -1, 1, false);
        int[] stronger = Cuts();
        Assert.Equal(3, plain.Distinct().Count());
        for (int i = 0; i < plain.Length; i++) Assert.InRange(stronger[i] / (float)plain[i], 1.24f, 1.26f);

        int[] Cuts()
        {
            for (int i = 0; i < 3; i++) Use(hero, 0);
            return [.. _foe.Lost];
        }
    }

    [Fact]
    public void Levels_are_sold_only_for_skills_that_gain_by_them()
    {
        Begin();
        List<string> faults = [];
        foreach (int id in HeroIds())
            foreach (int slot in new[] { 1, 2 })
            {
                SKILL_TABLE skill = Data.SKILL_TABLE_DICT[HeroSkills.Active(Data.CHARACTER_TABLE_DICT[id], slot)];
                bool gains = skill.n_EFFECT != 0 && skill.f_EFFECT_Y > 0 || skill.n_LINK_SKILL != 0;
                if (gains != skill.n_LVMAX > 1) faults.Add($"{Data.CHARACTER_TABLE_DICT[id].s_NAME} {skill.n_ID}");
            }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private string? Fault(VarnoCharacter hero, int slot)
    {
        WeaponStruct skill = hero.PlayerSkills[slot];
        skill.MagazineRemain = skill.BulletData!.n_MAGAZINE;
        // Whoever helped with the last one may not be back yet.
        for (int i = 0; i < Pause; i++) Live(hero);
        _foe.Lost.Clear();
        _heard.Clear();
        (_isHelped, _unmade) = (false, null);
        int uses = 0;
        for (; uses < MostUses && (IsLoaded(hero, skill) || skill.Reload_index > 0); uses++)
        {
            // A machine that he sits in needs its rests, too.
            for (int i = 0; i < Patience && !IsLoaded(hero, skill) && skill.Reload_index > 0; i++) Live(hero);
            if (!IsLoaded(hero, skill)) break;
            int step = skill.Reload_index;
            if (!Use(hero, slot) && skill.BulletData!.n_ID != GoesOut) return $"does nothing at step {step}";
        }
        if (_unmade is not null) return $"asks for the sound {_unmade}, which there isn't";
        if (uses == MostUses) return _foe.Lost.Count > 0 ? "needs no rest" : "needs no rest and hits nobody: perhaps it ends before it acts";
        if (Others.Contains(skill.BulletData!.n_ID)) return null;
        if (skill.BulletData.s_MODEL is "" or "null" && skill.BulletData.s_USE_SE.Split(',') is [_, var cue, ..] && !_heard.Contains(cue)) return $"is used without its sound {cue}";
        // Nobody knows what comes out of some drawers: it may help or hit.
        bool mayHelp = skill.BulletData.n_EFFECT is not (Hits or Calls);
        for (int i = 0; i < Patience && _foe.Lost.Count == 0 && !(mayHelp && _isHelped); i++) Live(hero);
        return _foe.Lost.Count > 0 || mayHelp && _isHelped ? null : "hits and helps nobody";
    }

    /// <summary>One press, or two for a skill that charges. False if the key does nothing.</summary>
    private bool Use(VarnoCharacter hero, int slot)
    {
        WeaponStruct skill = hero.PlayerSkills[slot];
        (int step, float left) = (skill.Reload_index, skill.MagazineRemain);
        bool acts = false;
        hero.Controller.SetLogicPosition(_home);
        (hero.direction, hero.Velocity) = (CharacterDirection.RIGHT, VInt3.zero);
        hero.UpdateDirection();
        Press();
        if (skill.ChargeTimer.IsStarted())
        {
            Live(Pause);
            Press();
        }
        for (int i = 0; i < Patience && !Rests(hero); i++) Live(1);
        Live(Pause);
        return acts;

        void Press()
        {
            foreach (bool isDown in (bool[])[true, false])
            {
                Keyboard.Feed(Keys[slot], isDown);
                Live(6);
            }
        }

        void Live(int frames)
        {
            for (; frames > 0; frames--)
            {
                this.Live(hero);
                acts |= hero.CurrentActiveSkill == slot || skill.MagazineRemain < left || skill.Reload_index != step;
            }
        }
    }

    private VarnoCharacter Meet(int id)
    {
        VarnoCharacter hero = Enter(id);
        _foe = Sandbag.Hang(hero.Transform.Position + new Vector3(Away, 1, 0));
        _home = hero.Controller.LogicPosition;
        for (int i = 0; i < Pause; i++) Live(hero);
        return hero;
    }

    /// <summary>He always needs what a healer gives.</summary>
    private void Live(VarnoCharacter hero)
    {
        hero.Hp = hero.MaxHp / 2;
        Frames();
        _isHelped |= hero.Hp > hero.MaxHp / 2 || hero.selfBuffManager.listBuffs.Count > 0;
    }
}
