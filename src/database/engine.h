// Several programs of one machine can open the same company without a server only when the embedded engine shares its
// locks. That is a setting of the engine's own folder, so the program keeps one.
#pragma once
// before the first connection; a FIREBIRD that is set already stays
void prepareEngine();
