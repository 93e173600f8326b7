namespace Varno.Battle;

/// <summary>Moonstrikes: the strongest of all attacks, one for each weapon in hand and one use of each. He stands still in the air meanwhile.</summary>
public sealed class Strikes(VarnoCharacter hero)
{
    private const int Aimed = 1, ShootsHigh = 9;
    /// <summary>Milliseconds from one light of a row to the next.</summary>
    private const int RowEvery = 120;
    /// <summary>Whoever crouches shoots that one from so far above the ground all the same.</summary>
    private const float LowestMuzzle = 0.7f;
    /// <summary>They are so thick that they hit whoever is so much lower.</summary>
    private const float Low = 0.2f;
    /// <summary>Whoever is no farther aside is above or below him, not behind.</summary>
    private const float Sideways = 0.1f;
    private const string Battle = "BattleSE", Moon = "fxuse_moonstrike_000", Called = "fxuse_ballskill_000";
    private static readonly Vector3 Above = new(0, 3, 0);

    private readonly AreaRow _row = new(hero);

    private WeaponStruct? Slot => WeaponSlots.At(hero.PlayerFSkills, hero.WeaponCurrent);

    /// <summary>Sounds by the number of the Moonstrike; the others are heard by their shots alone.</summary>
    private static int CueOf(int id) => id switch
    {
        1 => 120,
        2 => 121,
        3 => 122,
        4 => 125,
        5 => 123,
        6 => 128,
        9 => 134,
        10 => 135,
        _ => 0,
    };

    internal void Press()
    {
        if (Slot is not { MagazineRemain: > 0, FastBulletDatas: [var row, ..] } slot) return;
        if (hero.CurrentActiveSkill != -1 || hero.CurMainStatus == MainStatus.HURT)
        {
            hero.Keys.Early.Wait(ButtonId.FS_SKILL);
            return;
        }
        slot.MagazineRemain--;
        slot.LastUseTimer.TimerStart();
        // Whoever backs off from somebody whom he shoots at strikes that one, too.
        hero.CheckLockDirection();
        // He looks where it will fly.
        if (row.n_USE_TYPE == Aimed && hero.ShootDirection.X * (int)hero.direction < -Sideways) hero.TurnRound();
        hero.Motion.Halt();
        hero.Hover.UpdateFlyDirection(0);
        hero.UpdateDirection();
        (hero.IgnoreGravity, hero.CurrentActiveSkill) = (true, WeaponSlots.Strike);
        hero.Meshes.DisableCurrentWeapon();
        hero.SetStatus(MainStatus.GIGA_ATTACK, SubStatus.GIGA_ATTACK_START);
        int id = hero.Slots.PlayerFSkillsID[hero.WeaponCurrent];
        if ((SkillEffect)row.n_EFFECT == SkillEffect.CALL_PET) Call(slot, row);
        else if (row is { n_TYPE: (int)BulletType.Collide, n_NUM_SHOOT: > 1 }) _row.Begin(slot, new((int)hero.direction, 0, 0), RowEvery);
        else CreateFSBullet(slot, 0, id == ShootsHigh ? HighEnough() : null);
        // What lies on the row of an area, and isn't for those whom it hits, is for him.
        if (row is { n_TYPE: (int)BulletType.Collide, n_CONDITION_ID: > 0, n_CONDITION_RATE: 0 } && hero.IsLocalPlayer) hero.selfBuffManager.AddBuff(row.n_CONDITION_ID, 0, 0, row.n_ID);
        if (Fight.Now.Moon is { } moon) moon.Send(Moon, hero.Transform, Above);
        else FxManager.Instance.PlayWithOffset<FxBase>(Moon, hero.Transform, Quaternion.Identity, Above);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, 1f);
        if (CueOf(id) is > 0 and var cue) hero.Sounds.PlaySE(Battle, cue);
        hero.Hooks.PlayVoiceCB(Voice.ATTACK1);
    }

    /// <summary>Somebody comes who fights by himself.</summary>
    private void Call(WeaponStruct slot, SKILL_TABLE row)
    {
        FxManager.Instance.Play(Called, (hero.ModelTransform ?? hero.Transform).Position, Quaternion.Identity);
        if (Data.PET_TABLE_DICT.TryGetValue((int)row.f_EFFECT_X, out PET_TABLE? pet) && PetControllerBase.Call(hero, pet, slot, row.f_EFFECT_Z, -1, null) is { } visitor) hero.Control?.Accompany(visitor);
    }

    internal void Tick() => _row.Tick();

    private Vector3? HighEnough() => hero.AimTransform is { LocalPosition.Y: < LowestMuzzle } ? (hero.ModelTransform ?? hero.Transform).Position + new Vector3(0, LowestMuzzle, 0) : null;

    /// <summary>Fires one row of a slot, with all rows that hang on it, from a place or from his middle.</summary>
    public void CreateFSBullet(WeaponStruct slot, int index, Vector3? from = null)
    {
        SKILL_TABLE row = slot.FastBulletDatas[index];
        Transform middle = hero.AimTransform ?? hero.Transform;
        // Aimed at whoever is small it would go down into the street before all others behind him, and over their heads at whoever is tall.
        bool isLevel = row.n_USE_TYPE != Aimed || hero.Control is HeroController control && control.IsInTheWay((from?.Y ?? middle.Position.Y) - Low);
        Vector3? way = isLevel ? new((int)hero.direction, 0, 0) : null;
        if (from is { } place) hero.Shots.PushBulletDetail(row, slot.weaponStatus, place, slot.SkillLV, way);
        else hero.Shots.PushBulletDetail(row, slot.weaponStatus, middle, slot.SkillLV, way);
        if (row.n_LINK_SKILL == 0 || BulletBase.IsKeptBy(row)) return;
        for (int i = 0; i < slot.FastBulletDatas.Length; i++)
            if (i != index && slot.FastBulletDatas[i].n_ID == row.n_LINK_SKILL) CreateFSBullet(slot, i, from);
    }
}
