using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>A player hears from a hit whether it was for him.</summary>
public sealed class HitSoundTests : PracticeFixture
{
    private const int Vermil = 1, Ember = 40011, Pulse = 201, ShellOfClay = 11931;

    private readonly List<string> _heard = [];

    [Fact]
    public void Only_ones_own_wounds_sound_like_wounds()
    {
        Begin();
        Practise(Vermil, 0);
        Sounds.Began = (cue, _) => _heard.Add(cue.Name);
        string own = Hit(Ember);
        Pupil.IsLocalPlayer = false;
        (string ofFriend, string ofRival) = (Hit(Ember), Hit(Pulse));
        Pupil.IsLocalPlayer = true;
        Pupil.tRefPassiveskill!.AddPassivesSkill(ShellOfClay, 0xFFFF, 1, false);
        Assert.Equal(("ht_player01", "ht_trw02", "ht_shot02", "ht_guard02"), (own, ofFriend, ofRival, Hit(Ember)));
    }

    /// <summary>What is heard when such a shot hits him.</summary>
    private string Hit(int id)
    {
        SKILL_TABLE row = Data.SKILL_TABLE_DICT[id];
        StageResManager.LoadBulletBySkillTable(row);
        Until(() => PoolManager.Instance.IsPreload(row.s_MODEL), 5);
        Pupil.Hp = Pupil.MaxHp;
        _heard.Clear();
        BulletBase shot = BulletBase.Take(row)!;
        shot.UpdateBulletData(row);
        shot.SetBulletAtk(new WeaponStatus { nATK = 3000, nHIT = 100_000 }, null);
        shot.Active(Pupil.AimPosition - new Vector3(2, 0, 0), Vector3.UnitX, Pupil.GetSOBLayerMask());
        Until(() => shot.bIsEnd, 5);
        Ticks(40);
        return string.Join(' ', _heard.Where(cue => cue.StartsWith("ht_", StringComparison.Ordinal)));
    }
}
