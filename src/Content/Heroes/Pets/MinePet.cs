namespace Varno.Content.Heroes;

/// <summary>A mine: hangs in the air and sways, flies to whoever comes near, and bursts at the first touch or when its time is over.</summary>
public class MinePet : PetControllerBase
{
    private const float Size = 0.45f, Sway = 0.2f, SwayTime = 3.2f, Hundredths = 10;

    /// <summary>The kind that has health of its own: shots burst it, too.</summary>
    private const int Fragile = 2;

    private CircleCollider2D _body = null!;
    private Vector3 _home;
    private float _height;

    /// <summary>Seconds before it looks for anybody.</summary>
    [TemplateField] public float Debut;
    /// <summary>It points to where it flies.</summary>
    [TemplateField] public bool Points;

    protected override bool IsFarsighted => true;
    protected override IAimTarget? Wanted => null;
    protected override float Girth => 0;
    protected override Vector3? Ground => _home - _height * Vector3.UnitY;

    protected override void OnCreated()
    {
        base.OnCreated();
        _body = SceneObject.GetOrAdd<CircleCollider2D>();
        (_body.Radius, _body.ComponentEnabled) = (Size, false);
        SceneObject.GetOrAdd<StageObjParam>().tLinkSOB = this;
    }

    protected override void Begin()
    {
        (_home, _height) = (Place, Place.Y - Street.Under(Place).Y);
        (SceneObject.Layer, _body.ComponentEnabled) = (Owner.SceneObject.Layer, Row.n_TYPE == Fragile);
        BeginLife((int)Row.f_PARAM_HP);
    }

    public override void Pass(StateText state)
    {
        base.Pass(state);
        (_home, _height) = (state.Pass(_home), state.Pass(_height));
    }

    protected override void TakeAlong(Vector3 way)
    {
        base.TakeAlong(way);
        _home += way;
    }

    public override int Hurt(HurtPassParam hit)
    {
        Hp -= hit.dmg;
        if (Hp < 1 && Decides) Expire();
        return Hp;
    }

    protected override void Act()
    {
        if (Touches(Size))
        {
            if (Decides) Expire();
            return;
        }
        if (Age > Debut && FindTarget() is { } target)
        {
            Face(target.AimPosition.X < Place.X ? CharacterDirection.LEFT : CharacterDirection.RIGHT);
            if (Points) Lean(target.AimPosition - Place);
            Approach(target.AimPosition, Skill.n_SPEED / Hundredths);
            _home = Place;
            return;
        }
        Face(direction);
        Place = _home + new Vector3(0, Sway * SteadyMath.Sin(Age * MathF.Tau / SwayTime), 0);
    }

    protected override void Expire()
    {
        Fire(Skill, Vector3.UnitX);
        Leave();
    }
}
