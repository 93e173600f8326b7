namespace Varno.Battle;

/// <summary>What a blade hits: a box on its wielder that takes another shape for each stroke.</summary>
public class MeleeBullet : CollideBullet
{
    /// <summary>Hits on the same one in one stroke, unless the row tells another number.</summary>
    private const int MaxHit = 5;
    private const string UsualHit = "fxhit_slash_000";
    /// <summary>A last stroke goes on hitting for so many ticks.</summary>
    private const int DESTROY_FRAME = 3;

    private SlashType _type = SlashType.None;
    private int _endsAt = int.MaxValue, _hitAt;
    private bool _hasHeld;

    /// <summary>The strokes of a skill hold the hero still too, and whom he hits; what that means for himself is up to his own class.</summary>
    public bool StopsInSkill;

    protected override int MostHits => GetBulletData.n_DAMAGE_COUNT > 0 ? GetBulletData.n_DAMAGE_COUNT : MaxHit;

    /// <summary>Readies it with the weapon's first row.</summary>
    public void UpdateWeaponData(SKILL_TABLE row, string owner)
    {
        UpdateBulletData(row, owner);
        FxManager.Instance.PreloadFx(UsualHit, 5);
    }

    /// <summary>A stroke begins: it is heard, and will hit in a moment.</summary>
    public void Swing(SlashType type, SKILL_TABLE row, string owner, CharacterDirection facing)
    {
        BackToPool();
        UpdateBulletData(row, owner, nDirection: (int)facing);
        SetCycle(row.n_FIRE_SPEED);
        _hasHeld = false;
        SlashColliderInfo reach = SlashColliderInfo.Of(_type = type);
        BoxCollider2D box = SceneObject.GetOrAdd<BoxCollider2D>();
        (box.Offset, box.Size) = (reach.Offset, reach.Size);
        isMuteSE = false;
        Sounds.Begin();
        isMuteSE = true;
    }

    /// <summary>Now it hits.</summary>
    public void Active(SlashType type, int pTargetMask)
    {
        (_type, _endsAt, _hitAt) = (type, int.MaxValue, -1);
        Active(pTargetMask);
    }

    /// <summary>The stroke is over. The last one of a chain hits a little longer.</summary>
    public void SetDestroy(bool lingers)
    {
        if (lingers) _endsAt = GameLogicUpdateManager.GameFrame + DESTROY_FRAME;
        else BackToPool();
    }

    /// <summary>Its wielder swings by ticks.</summary>
    protected override bool HitsInTicks => true;

    protected override void OnFrame()
    {
        base.OnFrame();
        int now = GameLogicUpdateManager.GameFrame;
        if (now >= _endsAt) BackToPool();
        if (!IsActivate || now == _hitAt) return;
        _hitAt = now;
        // Where he stands, not where he is drawn.
        if (Shooter is { } hero) Transform.Position = hero.Controller.LogicPosition.vec3;
        TouchAll();
    }

    /// <summary>The heaviest strokes hold whoever swings them. Until he is free again, they hit nobody else, and what they hit then sounds hard.</summary>
    protected override bool Lands(Collider2D col)
    {
        bool last = _type == SlashType.StandSlash5, skill = _type == SlashType.Skill && StopsInSkill && !StageUpdate.gbRegisterPvpPlayer;
        if (!last && !skill || SceneObject.GetAbove<VarnoCharacter>() is not { IsLocalPlayer: true } hero) return true;
        if (hero.IsHitStop)
        {
            if (last) Spare(col);
            return false;
        }
        hero.IsHitStop = true;
        (Sounds.IsDulled, _hasHeld) = (_hasHeld, true);
        if (skill && col.SceneObject.Get<StageObjParam>()?.tLinkSOB is EnemyControllerBase foe) foe.HitStop((int)hero.direction);
        if (last) hero.StartRoutine(hero.HitStop());
        return true;
    }

    /// <summary>No two cuts lie alike.</summary>
    protected override void ShowHit(Vector3 at) =>
        FxManager.Instance.Play(GetBulletData.s_HIT_FX is "" or "null" ? UsualHit : GetBulletData.s_HIT_FX, at, Rotations.Euler(0, 0, LooseRandom.Range(0, 90)));

    public override void BackToPool()
    {
        _endsAt = int.MaxValue;
        base.BackToPool();
    }
}
