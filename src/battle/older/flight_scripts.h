// The scripts of the air combat that no code adds to an object: each acts where a template carries it, by its class name.
#pragma once

namespace engine {
class ComponentRegistry;
}

namespace KVR7 {
void AddFlightScripts(engine::ComponentRegistry&);
}
